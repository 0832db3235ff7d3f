/*
 * Checks the running balance by trade and by day, and the cut to the latest months, on three
 * trades around the end of February.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import { netPnl } from '../../../shared/trades/risk';
import { balancePoints, latestPoints, pointAt } from './balancePoints';

const trades = [
  { exitTime: '2025-02-28T10:00:00', grossPnl: 100 },
  { exitTime: '2025-03-01T10:00:00', grossPnl: -30 },
  { exitTime: '2025-03-31T10:00:00', grossPnl: 10.1 },
].map((fields, place) => testTrade({ id: place + 1, entryTime: fields.exitTime, ...fields }));

it('runs on from the starting balance', () => {
  // 1000 + 100 = 1100, then - 30 = 1070, then + 10.1 = 1080.1.
  const points = balancePoints(trades, 'trade', 1000, netPnl);
  expect(points.map(({ number, value }) => [number, value])).toEqual([
    [1, 1100],
    [2, 1070],
    [3, 1080.1],
  ]);
  // One point for each exit day, in order.
  expect(balancePoints(trades, 'day', 0, netPnl).map(({ day }) => day)).toEqual([
    '2025-02-28',
    '2025-03-01',
    '2025-03-31',
  ]);
});

it('counts a range back from the latest point, to the end of a shorter month', () => {
  // A month back from 31 March is 28 February, and the cut leaves out that day itself, so the
  // first trade goes. For 2.4 the place rounds to 2, less the first number 2, which is index 0:
  // the second trade.
  const points = latestPoints(balancePoints(trades, 'trade', 0, netPnl), 1);
  expect(points.map(({ number }) => number)).toEqual([2, 3]);
  // The points keep their numbers, by which the chart finds them again.
  expect(pointAt(points, 2.4)?.trade).toBe(trades[1]);
});

/*
 * Checks the bars and the figures of the R distribution with values at and beyond its ends.
 */
import { expect, it } from 'vitest';
import { rDistribution } from './rDistribution';
import { testTrade } from './testTrade';

it('gathers what lies beyond the ends in the outermost bars, and counts 0R as neither won nor lost', () => {
  const rs = [-4.2, -3, -2.6, -0.004, 4.496, 5, 12]; // the fourth and the fifth are shown as 0R and 4.5R
  // The last trade has no risk set and so no R, which leaves a count of 7.
  const trades = [...rs.map((r) => testTrade({ grossPnl: r * 100, riskOverride: 100 })), testTrade({ grossPnl: 9 })];
  const { bins, ...figures } = rDistribution(trades, 'net');
  expect(bins.filter(({ count }) => count > 0)).toEqual([
    { from: -3, to: -2.5, count: 3 },
    { from: 0, to: 0.5, count: 1 },
    { from: 4.5, to: 5, count: 3 },
  ]);
  // The figures use the exact values, 4.496 rather than 4.5.
  expect(figures).toEqual({
    count: 7,
    maxLoss: -4.2,
    maxWin: 12,
    averageWin: expect.closeTo(21.496 / 3), // 4.496 + 5 + 12
    winToLoss: expect.closeTo(21.496 / 9.8), // 4.2 + 3 + 2.6
  });
});

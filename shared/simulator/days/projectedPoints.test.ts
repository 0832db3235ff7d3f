/*
 * Checks that a run whose percentage sizing compounds comes out of projectedPoints with that
 * compounding taken away.
 */
import { expect, it } from 'vitest';
import { simulate } from '../../edge/simulation/simulate';
import { testTrade } from '../../stats/testTrade';
import { projectedPoints } from './projectedPoints';

it('risks a share of the start on each trade that comes again, whatever the run had made by then', () => {
  const trades = [
    testTrade({ id: 1, entryTime: '2025-03-03T10:00:00', riskOverride: 100, grossPnl: 1000 }),
    testTrade({ id: 2, entryTime: '2025-03-04T10:00:00', riskOverride: 100, grossPnl: -100 }),
  ];
  const sizing = { mode: 'percent' as const, share: 0.1 };
  const limits = { maxTradesPerDay: null, dailyLossLimit: null, dailyProfitTarget: null };
  const rOf = (trade: { grossPnl: number }) => trade.grossPnl / 100;
  const run = simulate(trades, { ...limits, sizing, startBalance: 50_000 }, () => 0, rOf);
  // 10R on a tenth of 50,000 wins 50,000; the next trade then risks a tenth of 100,000.
  expect(run.results).toEqual([50_000, -10_000]);
  const { points, risk } = projectedPoints(run.taken, sizing, 50_000, rOf);
  // Both trades now risk 5,000, so 10R still makes 50,000 but -1R costs half as much.
  expect(points.map(({ result }) => result)).toEqual([50_000, -5000]);
  expect(risk).toBe(5000);
});

/*
 * Follows a compounding run through replayedPoints into packed days, where result and open loss
 * have to shrink together.
 */
import { expect, it } from 'vitest';
import { simulate } from '../../edge/simulation/simulate';
import { testTrade } from '../../stats/testTrade';
import { netPnl, rValue } from '../../trades/risk';
import { replayedPoints } from './replayedPoints';
import { simDaysFromPoints } from './simDaysFromPoints';

it('risks a share of the starting balance on every day, whatever came before it', () => {
  const trades = [
    testTrade({ id: 1, riskOverride: 100, grossPnl: 1000 }),
    testTrade({ id: 2, riskOverride: 100, grossPnl: -100, maxOpenLoss: -100, entryTime: '2025-03-04T10:00:00' }),
  ];
  const sizing = { mode: 'percent', share: 0.1 } as const;
  const limits = { maxTradesPerDay: null, dailyLossLimit: null, dailyProfitTarget: null };
  const { taken } = simulate(trades, { startBalance: 50_000, sizing, ...limits }, netPnl, (trade) =>
    rValue(trade, 'net'),
  );
  // The first trade has doubled the balance, so a tenth of it is 10,000.
  expect(taken[1]?.result).toBe(-10_000);
  const { points, risk } = replayedPoints(taken, sizing, 50_000, netPnl);
  const days = simDaysFromPoints(points, risk);
  // The open loss is scaled by the new risk over the trade's own: 5,000 / 100 = 50, and 50 x -100
  // = -5,000.
  expect([days.net[1], days.mae[1]]).toEqual([-5000, -5000]);
});

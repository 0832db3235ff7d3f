/*
 * Checks the profit factor where a trade's outcome and its value disagree.
 */
import { expect, it } from 'vitest';
import { rValue } from '../trades/risk';
import { performanceStats } from './performanceStats';
import { testTrade } from './testTrade';

it('has no profit factor when the only loss is a commission that gross R leaves out', () => {
  const trades = [
    testTrade({ id: 1, grossPnl: 50, riskOverride: 25 }),
    testTrade({ id: 2, grossPnl: 1.25, commission: 1.3, riskOverride: 25 }),
  ];
  // Trade 2 lost 0.05 net, yet its gross R is 1.25 / 25 = 0.05, above 0.
  const stats = performanceStats(trades, (trade) => rValue(trade, 'gross') ?? 0);
  expect(stats).toMatchObject({ winners: 1, losers: 1, profitFactor: null });
});

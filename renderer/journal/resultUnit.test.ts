/*
 * Checks how a page's unit turns trades into results and which trades it counts.
 */
import { expect, it } from 'vitest';
import type { StoredTrade } from '../../shared/trades/trade';
import { pageResultUnit } from './resultUnit';

/**
 * Holds only the fields these tests need; with no stop price, the risk can come only from
 * `riskOverride`.
 */
const trade = (riskOverride: number | null) =>
  ({ symbol: 'MES', quantity: 1, grossPnl: 204, commission: 4, riskOverride, stopPrice: null }) as StoredTrade;
const trades = [trade(100), trade(50), trade(null)];

it('leaves trades without a risk out of results in R, and says so', () => {
  const inR = pageResultUnit('r', 'net');
  // A trade without a risk yields 0 and not null, so `counted` is needed to tell it from a real
  // zero.
  expect(trades.map(inR.value)).toEqual([2, 4, 0]); // (204 - 4) / 100, / 50
  expect(inR.counted(trades)).toHaveLength(2);
  expect(inR.coverage(trades)).toBe('R from 2 of 3 trades');
  expect(inR.coverage(trades.slice(0, 2))).toBeNull();
});

it('counts every trade in dollars', () => {
  // Net dollars are 204 - 4 = 200, whatever the risk.
  const inDollars = pageResultUnit('dollars', 'net');
  expect(trades.map(inDollars.value)).toEqual([200, 200, 200]);
  expect(inDollars.coverage(trades)).toBeNull();
});

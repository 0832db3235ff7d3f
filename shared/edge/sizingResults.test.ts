/*
 * Checks which risk each trade is measured by when some have none of their own: an estimate from
 * the other trades, or the default risk while too few have one. Both tests share the same five
 * trades, of which two have their own risk, and differ in how many are needed.
 */
import { afterEach, expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../trades/risk';
import { sizingResults } from './sizingResults';

const TRADES = [
  testTrade({ quantity: 1, riskOverride: 300, grossPnl: 600 }),
  testTrade({ quantity: 3, riskOverride: 500, grossPnl: -500 }),
  testTrade({ quantity: 2, grossPnl: -1200 }), // (300 + 500) / 4 contracts: -1,200 / 400
  testTrade({ symbol: 'MES', quantity: 5, grossPnl: -400 }), // of half an ES: -400 / 100
  testTrade({ symbol: 'NQ', quantity: 5, grossPnl: -800 }), // of a trade, for want of another NQ: -800 / 400
];

// The settings outlive a test, so a default risk would leak into the next one.
afterEach(() => setRiskSettings(null));

// A default of 10,000 would change the results visibly if it were used at all.
it.each([
  { name: 'no default risk', defaultRisk: null },
  { name: 'a default risk, too, that is another one', defaultRisk: 10_000 },
])('counts trades without a stop at the average risk of a contract of their symbol: $name', ({ defaultRisk }) => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, defaultRisk });
  const averageRisk = 340; // (300 + 500 + 400 + 100 + 400) / 5
  expect(sizingResults(TRADES, 2)).toEqual({
    results: [2, -1, -3, -4, -2],
    measured: 2,
    servesDefault: false,
    averageRisk,
  });
});

it('goes by the default risk while too few trades have one of their own', () => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, defaultRisk: 400 });
  // Two own risks are fewer than the three needed, so the other trades count at 400: -1200, -400
  // and -800 make -3, -1 and -2. The average is (300 + 500 + 3 x 400) / 5.
  expect(sizingResults(TRADES, 3)).toEqual({
    results: [2, -1, -3, -1, -2],
    measured: 5,
    servesDefault: true,
    averageRisk: 400,
  });
});

/*
 * Checks the note on break-even trades that explains why a net without them differs from the sum
 * of all trades.
 */
import { afterEach, expect, it } from 'vitest';
import { performanceStats } from '../../shared/stats/performanceStats';
import { testTrade } from '../../shared/stats/testTrade';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../../shared/trades/risk';
import { breakevenLeftOut } from './breakevenLeftOut';
import { pageResultUnit } from './resultUnit';

// The risk settings are shared by the whole module, so each test must leave them at their
// defaults.
afterEach(() => setRiskSettings(undefined));

it('accounts for the money between a net of winners and losers and that of all trades', () => {
  // After commission these make 98, 3, -12 and -62, together 27.
  const trades = [100, 5, -10, -60].map((grossPnl) => testTrade({ grossPnl, commission: 2 }));
  const inDollars = pageResultUnit('dollars', 'net');
  expect([performanceStats(trades).netPnl, breakevenLeftOut(trades, inDollars)]).toEqual([27, null]);

  // Now 3 and -12 drop out, leaving 98 - 62 = 36 and a note of -9.
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 10 });
  expect(performanceStats(trades).netPnl).toBe(36);
  expect(breakevenLeftOut(trades, inDollars)).toBe('Without 2 break-even trades (-$9.00)');
});

it('counts no trade that has no result', () => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 10 });
  // A gain of 5 on a risk of 100 is 0.05R; without a risk there is no result in R.
  const trades = [100, null].map((riskOverride) => testTrade({ grossPnl: 5, commission: 0, riskOverride }));
  expect(breakevenLeftOut(trades, pageResultUnit('r', 'net'))).toBe('Without 1 break-even trade (0.05R)');
});

/*
 * Checks the middle risk of one contract over small sets of trades, with a default risk set so
 * that a trade without its own still has one to be refused.
 */
import { afterEach, expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../../trades/risk';
import { leastRisk } from './leastRisk';

afterEach(() => setRiskSettings(null));

const risking = (symbol: string, quantity: number, riskOverride: number) =>
  testTrade({ symbol, quantity, riskOverride });

// With two trades, 100 and 600 / 2 = 300, the place is floor(2 / 2) = 1, so the higher one counts.
it.each([
  {
    name: 'one micro of a full-size contract, or one contract without micros',
    trades: [risking('ES', 2, 400), risking('MES', 3, 90), risking('ZB', 1, 250)], // 20, 30, 250
    expected: 30,
  },
  { name: 'more than half of the trades', trades: [risking('ZB', 1, 100), risking('ZB', 2, 600)], expected: 300 },
  {
    name: 'nothing while a trade has only a default risk',
    trades: [risking('ES', 1, 100), testTrade()],
    expected: null,
  },
])('asks for $name', ({ trades, expected }) => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, defaultRisk: 100 });
  expect(leastRisk(trades)).toBe(expected);
});

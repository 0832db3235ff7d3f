/*
 * Checks how a trade's risk is found and what is built on it: R multiples, the estimated stop, the
 * outcome, price messages, duration and the settings guard. The risk functions read one
 * module-wide settings object, so a case that depends on settings installs them first, and a hook
 * after each test puts the defaults back. Most trades are spread copies of one fixture, so a case
 * names just the fields that matter to it.
 */
import { afterEach, describe, expect, it } from 'vitest';
import {
  DEFAULT_RISK_SETTINGS,
  durationSeconds,
  estimatedStop,
  hasOwnRisk,
  isRiskSettings,
  outcome,
  plannedR,
  type RiskSettings,
  riskWithSource,
  rValue,
  setRiskSettings,
  stopPriceProblem,
  targetPriceProblem,
  toR,
} from './risk';

/**
 * Starts again from the defaults on each call, so a setting left out of `changes` doesn't carry
 * over from an earlier call.
 */
const use = (changes: Partial<RiskSettings>) => setRiskSettings({ ...DEFAULT_RISK_SETTINGS, ...changes });
// Null falls back to the defaults. Without this, a default risk of 100 would leak into the R test,
// which needs `trade` to have no risk.
afterEach(() => setRiskSettings(null));

/**
 * Nets 200 - 10 = 190. With no stop and no typed risk, it has a risk only when the settings give a
 * default.
 */
const trade = {
  symbol: 'ES',
  direction: 'long' as const,
  quantity: 2,
  entryPrice: 5000,
  grossPnl: 200,
  commission: 10,
  stopPrice: null as number | null,
  targetPrice: null as number | null,
  riskOverride: null as number | null,
};

describe('riskWithSource', () => {
  // For the unknown product the stop yields no risk, so the default steps in: per contract that is
  // 40 x 3 = 120, but in ticks it needs a tick value and the result is null.
  it.each([
    {
      name: 'the typed risk goes before everything',
      settings: { defaultRisk: 100, useDefault: 'always' as const },
      trade: { riskOverride: 150, stopPrice: 4995 },
      expected: { risk: 150, source: 'override' },
    },
    {
      name: 'the stop goes before the default', // 20 ticks x $12.50 x 2
      settings: { defaultRisk: 100 },
      trade: { stopPrice: 4995 },
      expected: { risk: 500, source: 'stop' },
    },
    {
      name: 'unless the default always holds',
      settings: { defaultRisk: 100, useDefault: 'always' as const },
      trade: { stopPrice: 4995 },
      expected: { risk: 100, source: 'default' },
    },
    {
      name: 'a default per contract serves an unknown product',
      settings: { defaultRisk: 40, defaultRiskUnit: 'contract' as const },
      trade: { symbol: 'XYZ', quantity: 3, stopPrice: 4995 },
      expected: { risk: 120, source: 'default' },
    },
    {
      name: 'a default in ticks does not',
      settings: { defaultRisk: 3, defaultRiskUnit: 'ticks' as const },
      trade: { symbol: 'XYZ', stopPrice: 4995 },
      expected: null,
    },
    {
      name: 'a default in ticks takes the tick value and the size', // 8 x $12.50 x 2
      settings: { defaultRisk: 8, defaultRiskUnit: 'ticks' as const },
      trade: {},
      expected: { risk: 200, source: 'default' },
    },
  ])('$name', ({ settings, trade: changes, expected }) => {
    use(settings);
    expect(riskWithSource({ ...trade, ...changes })).toEqual(expected);
  });
});

it('takes a typed risk and a stop for the trader’s own, but no default', () => {
  use({ defaultRisk: 100 });
  const own = [{ riskOverride: 150 }, { stopPrice: 4995 }, {}].map((changes) => hasOwnRisk({ ...trade, ...changes }));
  // The last trade does have a risk, the default 100; it is false because of the source.
  expect(own).toEqual([true, true, false]);
});

it('measures results in R', () => {
  const risked = { ...trade, riskOverride: 100 };
  expect(rValue(risked, 'gross')).toBe(2);
  expect(rValue(risked, 'net')).toBe(1.9);
  // The plain trade has no risk to divide by, unlike `risked`.
  expect(rValue(trade, 'net')).toBeNull();
  expect(toR(-75, 100)).toBe(-0.75);
  expect(toR(100, 0)).toBeNull();
  // 10 points to the target = 40 ticks x $12.50 x 2 = $1,000
  expect(plannedR({ ...risked, targetPrice: 5010 })).toBe(10);
  // The reward is $1,000 here too; the null comes from the missing risk.
  expect(plannedR({ ...trade, targetPrice: 5010 })).toBeNull();
});

describe('estimatedStop', () => {
  const nasdaq = { ...trade, symbol: 'NQ', entryPrice: 18000 };
  // The risk is turned into whole ticks: $100 / ($5 x 2) = 10 ticks of 0.25, so 2.5 points from
  // the entry. With $1 the quotient is 0.1, which rounds to 0 ticks and gives null.
  it.each([
    { name: '10 ticks of $5 for 2 contracts', defaultRisk: 100, trade: nasdaq, expected: 17997.5 },
    {
      name: 'above a short entry',
      defaultRisk: 100,
      trade: { ...nasdaq, direction: 'short' as const },
      expected: 18002.5,
    },
    { name: 'none for less than half a tick', defaultRisk: 1, trade: nasdaq, expected: null },
    {
      name: 'none when the trade has a stop',
      defaultRisk: 100,
      trade: { ...nasdaq, stopPrice: 17990 },
      expected: null,
    },
    {
      name: 'on a tick of the yen',
      defaultRisk: 62.5,
      trade: { ...trade, symbol: '6J', quantity: 1, entryPrice: 0.0067125 },
      expected: 0.0067075,
    },
  ])('$name', ({ defaultRisk, trade, expected }) => {
    use({ defaultRisk });
    // `toBe` compares exactly, so the small yen price must come out without floating-point
    // residue.
    expect(estimatedStop(trade)).toBe(expected);
  });
});

describe('outcome', () => {
  // The tolerance is inclusive and held against the gross: -5 and 4.99 are within 5, while 5.01 is
  // outside and its net of -4.99 makes it a loss. With a tolerance of 0 only the net decides.
  it.each([
    { settings: {}, gross: 2.5, commission: 2.5, expected: 'breakeven' },
    { settings: {}, gross: 0, commission: 2.5, expected: 'loss' },
    { settings: { breakevenTolerance: 5 }, gross: 4.99, commission: 10, expected: 'breakeven' },
    { settings: { breakevenTolerance: 5 }, gross: -5, commission: 0, expected: 'breakeven' },
    { settings: { breakevenTolerance: 5 }, gross: 5.01, commission: 10, expected: 'loss' },
    // $50 is 2 ticks of $12.50 for 2 contracts
    {
      settings: { breakevenTolerance: 2, breakevenUnit: 'ticks' as const },
      gross: 50,
      commission: 0,
      expected: 'breakeven',
    },
    { settings: { breakevenTolerance: 2, breakevenUnit: 'ticks' as const }, gross: 75, commission: 0, expected: 'win' },
  ])('$gross less $commission is a $expected with $settings', ({ settings, gross, commission, expected }) => {
    use(settings);
    expect(outcome({ ...trade, grossPnl: gross, commission })).toBe(expected);
  });
});

it('refuses stops and targets on the wrong side', () => {
  expect(stopPriceProblem('long', 100, 99)).toBeNull();
  expect(stopPriceProblem('long', 100, 100)).toBe('The stop equals the entry price, so there is no risk to measure.');
  expect(stopPriceProblem('short', 100, 99)).toBe('For a short trade, the stop must be above the entry price.');
  // NaN has to fail the first check, because its comparisons with the entry are all false and
  // would let it pass.
  expect(stopPriceProblem('long', 100, Number.NaN)).toBe('Enter a price above zero.');
  // A target at the entry gets the wrong-side message, where a stop there has its own.
  expect(targetPriceProblem('long', 100, 100)).toBe('For a long trade, the target must be above the entry price.');
  expect(targetPriceProblem('short', 100, 99)).toBeNull();
});

// 65.4 seconds round to 65, a negative span is raised to 0, and the NaN from an unreadable time
// becomes 0.
it.each([
  ['2024-03-08T09:30:00', '2024-03-08T09:31:05.400', 65],
  ['2024-03-08T09:30:00', '2024-03-08T09:29:00', 0],
  ['2024-03-08T09:30:00', 'later', 0],
])('a trade from %s to %s takes %i seconds', (entryTime, exitTime, seconds) =>
  expect(durationSeconds({ entryTime, exitTime })).toBe(seconds),
);

it('checks risk settings', () => {
  expect(isRiskSettings(DEFAULT_RISK_SETTINGS)).toBe(true);
  // Having no default risk is written as null, so 0 is refused.
  expect(isRiskSettings({ ...DEFAULT_RISK_SETTINGS, defaultRisk: 0 })).toBe(false);
  expect(isRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 100_001 })).toBe(false);
  expect(isRiskSettings({ ...DEFAULT_RISK_SETTINGS, useDefault: 'never' })).toBe(false);
});

import { expect, it } from 'vitest';
import { ADDED_RULES, isPresetRules, readPropPresets } from './propPresets';

const firstRules = {
  size: 50_000,
  drawdown: 2000,
  drawdownMode: 'eod',
  maxContracts: 6,
  profitTarget: 3000,
  dailyLossLimit: null,
  evaluationMinDays: null,
  evaluationDaysLimit: null,
  evaluationFee: 0,
  lockAt: 100,
  fundedDailyLossLimit: 1000,
  fundedMinDays: 5,
  minPayout: 500,
  consistencyPct: 50,
  activationFee: 0,
};
const rules = { ...firstRules, ...ADDED_RULES };

it.each([
  [{ profitSplitPct: 100 }, true],
  [{ profitSplitPct: 100.5 }, false],
  [{ profitTarget: null }, false],
  [{ size: -1 }, false],
  [{ payoutCaps: Array(51).fill(1) }, false],
])('rules with %o are valid: %s', (changes, valid) => expect(isPresetRules({ ...rules, ...changes })).toBe(valid));

it('reads older presets and leaves out invalid ones', () => {
  const older = { id: 'a', name: 'Mine', rules: { ...firstRules, dailyLossBreaches: true } };
  expect(readPropPresets([older, { ...older, id: '' }, { ...older, rules: null }, 7])).toEqual([
    { id: 'a', name: 'Mine', rules: { ...rules, dailyLossBreaches: true } },
  ]);
});

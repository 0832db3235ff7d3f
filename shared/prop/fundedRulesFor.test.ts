/*
 * Follows a passed evaluation into its funded account: which rules come from a known firm or the
 * trader's own preset, which typed limits go along, and what happens when neither matches. The
 * last test checks that a preset survives being turned into two accounts and read back.
 */
import { expect, it } from 'vitest';
import { APEX, customRules } from './firmPresets';
import { fundedRulesFor } from './fundedRulesFor';
import { DEFAULT_PRESET_RULES, presetPair, presetRulesFrom } from './presetRules';
import { propStatus } from './propStatus';
import { testDays, testRules } from './testAccount';

const LARGE = { size: 100_000, drawdown: 3000, profitTarget: 6000, dailyLossLimit: 1500, maxContracts: 8 };

it("gives the firm's funded rules for the evaluation's size and drawdown mode", () => {
  // The start date and the fee are set only to show that they stay behind: the full comparison
  // below expects the empty values of customRules for both.
  const evaluation = { ...APEX.rules(LARGE, 'evaluation', 'intraday'), startDate: '2026-01-05', evaluationFee: 99 };
  expect(evaluation).toMatchObject({ profitTarget: 6000, dailyLossLimit: null, lockAt: null });
  expect(fundedRulesFor(evaluation, [])).toEqual({
    ...customRules(100_000),
    firm: 'Apex Trader Funding',
    phase: 'funded',
    drawdownMode: 'intraday',
    drawdown: 3000,
    lockAt: 100,
    dailyLossLimit: 1500,
    consistencyPct: 50,
    minTradingDays: 5,
    minPayout: 500,
    maxContracts: 8,
  });
});

it("gives the funded rules of the trader's own preset", () => {
  const preset = { id: 'a', name: 'My Firm', rules: { ...DEFAULT_PRESET_RULES, activationFee: 130 } };
  const { evaluation } = presetPair('My Firm', DEFAULT_PRESET_RULES);
  // The threshold stops at 50,100; 50,000 + 5,000 − 2,100 leaves 2,800.
  const status = propStatus(fundedRulesFor(evaluation, [preset]), testDays([5000], [-2100]));
  expect(status).toMatchObject({ threshold: 50_100, room: 2800, breachDay: null });
  // The evaluation has no activation fee of its own here, so the funded account carries the
  // preset's 130.
  expect(fundedRulesFor(evaluation, [preset])).toMatchObject({ activationFee: 130 });
  // It stands on the evaluation already.
  expect(fundedRulesFor({ ...evaluation, activationFee: 130 }, [preset])).toMatchObject({ activationFee: 0 });
  // Another size than the preset's: the evaluation's own rules, without a buffer.
  expect(fundedRulesFor({ ...evaluation, size: 60_000 }, [preset])).toMatchObject({
    phase: 'funded',
    lockAt: null,
    profitTarget: null,
    dailyLossLimit: 1000,
  });
});

it.each([
  {
    name: 'a known firm',
    firm: APEX.firm,
    size: 100_000,
    presets: [],
    firmsOwn: { drawdown: 3000, dailyLossLimit: 1500 },
  },
  {
    name: "the trader's own preset",
    ...{ firm: 'My Firm', size: 50_000, firmsOwn: { drawdown: 2000, dailyLossLimit: 800 } },
    presets: [{ id: 'a', name: 'My Firm', rules: { ...DEFAULT_PRESET_RULES, fundedDailyLossLimit: 800 } }],
  },
])('takes along what was typed in place of the limits of $name', ({ firm, size, presets, firmsOwn }) => {
  // Each value is meant to differ from the firm's own, as only limits that were changed are
  // carried over.
  const typed = { drawdown: 1800, dailyLossLimit: 700, dailyLossBreaches: true, maxContracts: 3 };
  const evaluation = testRules({ firm, size, profitTarget: 2500, minTradingDays: 3, ...typed });
  // The evaluation's target of 2500 and its 3 trading days don't go along, because they aren't
  // among the lasting limits; the funded rules supply these.
  const ofFunded = { profitTarget: null, lockAt: 100, minTradingDays: 5 };
  expect(fundedRulesFor(evaluation, presets)).toMatchObject({ ...typed, ...ofFunded });
  // A drawdown of 0 and a daily limit of null both count as emptied, so the firm's figures return.
  // dailyLossBreaches is still true here, yet it falls back to false because it travels only with
  // its limit. The typed 3 contracts are unaffected.
  const emptied = { ...evaluation, drawdown: 0, dailyLossLimit: null };
  expect(fundedRulesFor(emptied, presets)).toMatchObject({ ...firmsOwn, dailyLossBreaches: false, maxContracts: 3 });
});

it('turns accounts into a preset and back', () => {
  const preset = { ...DEFAULT_PRESET_RULES, evaluationFee: 49, fundedMinDays: 8, payoutCaps: [1500], lockAt: null };
  const { evaluation, funded } = presetPair('My Firm', preset);
  // Every changed field must come back, including those that only one of the two accounts can
  // hold, such as the evaluation fee and the funded minimum of days.
  expect(presetRulesFrom(evaluation, funded)).toEqual(preset);
  // The breach flag is switched on while the limit is gone; the preset read back may differ only
  // in the limit.
  const unlimited = { ...evaluation, dailyLossLimit: null, dailyLossBreaches: true };
  expect(presetRulesFrom(unlimited, funded)).toEqual({ ...preset, dailyLossLimit: null });
  // With no evaluation to read, its target of 3000 and daily limit of 1000 must still be filled
  // in, while the funded account's missing daily limit stays null and its 8 days are kept.
  expect(presetRulesFrom(null, { ...funded, size: 25_000, dailyLossLimit: null })).toMatchObject({
    size: 25_000,
    profitTarget: 3000,
    dailyLossLimit: 1000,
    fundedDailyLossLimit: null,
    fundedMinDays: 8,
  });
});

/*
 * Checks how an account's rules are filled in again when its firm, size, phase or drawdown mode
 * changes. Most cases turn on telling three things apart: the firm's own numbers, which are
 * replaced; what the trader typed, which stays where it still applies; and the account's history,
 * which is kept unless a known firm is chosen anew.
 */
import { describe, expect, it } from 'vitest';
import { APEX } from '../../../shared/prop/firmPresets';
import { DEFAULT_PRESET_RULES } from '../../../shared/prop/presetRules';
import { testRules } from '../../../shared/prop/testAccount';
import { recordsLost } from './recordsLost';
import { firstRules, fromFirm, fromOwnPreset, refill } from './refill';

const history = { startDate: '2026-03-02', payouts: [{ date: '2026-04-01', amount: 500 }] };
const fees = { evaluationFee: 149, activationFee: 85 };
const ownPreset = { id: 'p1', name: 'My Firm', rules: { ...DEFAULT_PRESET_RULES, evaluationFee: 99 } };

// No size matches a balance of 0, so the second wish, 50,000, decides.
it.each([
  { balance: 100_000, size: 100_000, drawdown: 3000 },
  { balance: 0, size: 50_000, drawdown: 2000 },
])('starts a funded account of $size on a balance of $balance', ({ balance, size, drawdown }) => {
  expect(firstRules(balance)).toMatchObject({ firm: APEX.firm, phase: 'funded', drawdownMode: 'eod', size, drawdown });
});

describe('another size, phase or drawdown mode', () => {
  const known = testRules({ firm: APEX.firm, fundedAccount: 'PA-1', ...history, ...fees });

  it("brings a known firm's numbers and keeps what happened on the account", () => {
    // Another size drops typed limits, so the drawdown is the firm's 4000 for 150,000. Of the
    // typed numbers the fees alone stay.
    expect(refill(known, { size: 150_000 }, [])).toMatchObject({
      size: 150_000,
      drawdown: 4000,
      fundedAccount: 'PA-1',
      ...history,
      ...fees,
    });
  });

  it('ends the link of an evaluation that is called funded', () => {
    expect(refill(known, { phase: 'funded' }, [])).toMatchObject({ lockAt: 100, fundedAccount: null, ...history });
  });

  it.each([
    { name: 'a known firm', rules: known, presets: [] },
    {
      name: "the trader's own preset",
      rules: testRules({ firm: 'My Firm', size: 75_000, fundedAccount: 'PA-1', ...history, ...fees }),
      presets: [ownPreset],
    },
  ])('keeps what was typed in place of the numbers of $name', ({ rules, presets }) => {
    // Each of these differs from the firm's own number, which is what makes refill treat it as
    // typed.
    const typed = { ...rules, drawdown: 1800, dailyLossLimit: 700, profitTarget: 2500, minTradingDays: 3 };
    const fixed = refill(typed, { drawdownMode: 'static' }, presets);
    expect(fixed).toEqual({ ...typed, drawdownMode: 'static' });
    expect(refill(fixed, { drawdownMode: 'eod' }, presets)).toEqual(typed);
    const { size, drawdown, dailyLossLimit } = typed;
    // The limits that hold in both phases are carried over. The profit target and trading days
    // belong to the evaluation, so 2500 gives way to null and 3 to 5.
    expect(refill(typed, { phase: 'funded' }, presets)).toMatchObject({
      ...{ size, drawdown, dailyLossLimit },
      ...{ profitTarget: null, minTradingDays: 5 },
    });
  });

  it('brings the numbers of a firm that were never changed', () => {
    const [row] = APEX.sizes;
    // Taken straight from the firm, so nothing counts as typed and the result must equal the
    // firm's rules for the new choice.
    const evaluation = APEX.rules(row, 'evaluation', 'eod');
    expect(refill(evaluation, { drawdownMode: 'static' }, [])).toEqual(APEX.rules(row, 'evaluation', 'static'));
    expect(refill(evaluation, { phase: 'funded' }, [])).toEqual(APEX.rules(row, 'funded', 'eod'));
  });

  it.each([{ drawdownMode: 'static' as const }, { phase: 'funded' as const }])(
    'leads straight back from %o',
    (change) => {
      const from = { ...APEX.rules(APEX.sizes[0], 'evaluation', 'eod'), profitTarget: 2500, dailyLossLimit: null };
      const to = refill(from, change, []);
      const { phase, drawdownMode } = from;
      // With `from` and `to` given, the way back starts from `from` and not from the firm's
      // numbers, which restores the typed target of 2500 and the removed daily limit. The drawdown
      // of 1800 differs from `to`, so it counts as typed since and is laid on top.
      const back = refill({ ...to, drawdown: 1800 }, { phase, drawdownMode }, [], { from, to });
      expect(back).toEqual({ ...from, drawdown: 1800 });
    },
  );

  it("keeps the evaluation's fee when an account of the trader's own preset is funded", () => {
    const preset = { ...ownPreset, rules: { ...ownPreset.rules, activationFee: 130 } };
    const passed = testRules({ firm: 'My Firm', evaluationFee: 149, activationFee: 0 });
    // The fee of 149 comes from the evaluation and not from the preset's 99, while the activation
    // fee is the preset's 130.
    const funded = refill(passed, { phase: 'funded' }, [preset]);
    expect(funded).toMatchObject({ phase: 'funded', evaluationFee: 149, activationFee: 130 });
    expect(recordsLost(passed, funded)).toBeNull();
  });

  it('leaves the numbers of a firm that it knows nothing of', () => {
    const other = testRules({ firm: 'Another', fundedAccount: 'PA-1', ...history });
    // No preset bears the name "Another", so just the phase changes and even the link to the
    // funded account stays.
    expect(refill(other, { phase: 'funded' }, [ownPreset])).toEqual({ ...other, phase: 'funded' });
  });
});

it('starts afresh at a known firm, and goes on under a preset', () => {
  const now = testRules({ firm: 'Another', size: 60_000, drawdownMode: 'static', ...history, ...fees });
  // The firm offers no size of 60,000, so its first one, 25,000, is used; the static mode is kept.
  const atFirm = { size: 25_000, drawdownMode: 'static', startDate: null, payouts: [], evaluationFee: 0 };
  expect(fromFirm(APEX, now)).toMatchObject(atFirm);
  expect(fromOwnPreset(ownPreset, now)).toMatchObject({ firm: 'My Firm', drawdownMode: 'eod', ...history });
});

/*
 * Checks how edits to the commission settings carry over between presets and the accounts that
 * have them. Each edit returns new settings, so the cases chain edits and compare the results. An
 * account holds copies of its presets' rates, and a rate counts as the preset's for as long as it
 * is equal to it.
 */
import { describe, expect, it } from 'vitest';
import { rateWithoutOwn, removePreset, setPresetAccount, setPresetRate, setRate } from './commissionRates';
import { type CommissionSettings, DEFAULT_COMMISSION_SETTINGS, type RateMap } from './commissions';

const preset = (id: string, rates: RateMap, accounts: string[] = []) => ({ id, name: id, rates, accounts });
const settings = (changes: Partial<CommissionSettings>) => ({ ...DEFAULT_COMMISSION_SETTINGS, ...changes });

it('forgets an account with its last own rate', () => {
  // A rate of 0 is kept as a rate; only null removes one, and an account left with an empty map is
  // dropped.
  const one = setRate(settings({}), 'Live', 'ES', 0);
  expect(one.accountRates).toEqual({ Live: { ES: 0 } });
  expect(setRate(one, 'Live', 'ES', null)).toEqual(settings({}));
});

it('tells the rate that holds where a field is empty', () => {
  const rates = { ZM: 5, ZMZ6: 1 };
  // Without its own entry ZMZ6 falls back on its product ZM, at 5; ZM has no product to fall back
  // on.
  expect([rateWithoutOwn(rates, 'ZMZ6'), rateWithoutOwn(rates, 'ZM')]).toEqual([5, undefined]);
});

describe('an account of a preset', () => {
  const a = preset('a', { ES: 4, NQ: 4 });
  const b = preset('b', { ES: 4.5 });
  const before = settings({ presets: [a, b], accountRates: { Live: { ES: 5, CL: 3 } } });
  const ticked = setPresetAccount(before, 'a', 'Live', true);

  it('gets its rates over its own', () => {
    expect(ticked.accountRates).toEqual({ Live: { ES: 4, NQ: 4, CL: 3 } });
    expect(ticked.presets[0]?.accounts).toEqual(['Live']);
    // The very same object comes back when the account already has the preset.
    expect(setPresetAccount(ticked, 'a', 'Live', true)).toBe(ticked);
  });

  it('keeps what the trader changed since when it is unticked', () => {
    const changed = setRate(ticked, 'Live', 'NQ', 3.5);
    // NQ at 3.5 no longer equals the preset's 4 and stays; ES at 4 does and goes. The 5 from
    // before the tick doesn't return.
    expect(setPresetAccount(changed, 'a', 'Live', false).accountRates).toEqual({ Live: { NQ: 3.5, CL: 3 } });
  });

  it('falls back on the other presets that it has', () => {
    const both = setPresetAccount(ticked, 'b', 'Live', true);
    expect(both.accountRates.Live?.ES).toBe(4.5);
    // NQ at 4 is still a's and goes, while b's 4.5 for ES stays.
    expect(setPresetAccount(both, 'a', 'Live', false).accountRates).toEqual({ Live: { ES: 4.5, CL: 3 } });
    // Taking b away removes ES at 4.5, and then a's rates are laid on again, which brings back 4.
    expect(removePreset(both, 'b')).toEqual({ ...ticked, presets: [{ ...a, accounts: ['Live'] }] });
  });
});

it.each([
  { name: 'overwrites the rate of every account', symbol: 'ES', rate: 6, expected: { A: { ES: 6 }, Gone: { ES: 6 } } },
  { name: 'leaves a differing rate when it is cleared', symbol: 'ES', rate: null, expected: { A: { ES: 5 } } },
  {
    name: 'changes no account when it clears what it never had',
    symbol: 'NQ',
    rate: null,
    expected: { A: { ES: 5 }, Gone: { ES: 4 } },
  },
])('a preset’s rate $name', ({ symbol, rate, expected }) => {
  const now = settings({
    presets: [preset('a', { ES: 4 }, ['A', 'Gone'])],
    accountRates: { A: { ES: 5 }, Gone: { ES: 4 } },
  });
  // Clearing ES, at 4 in the preset, spares the 5 typed for A and takes the 4 off Gone, which then
  // has no rates and isn't listed.
  expect(setPresetRate(now, 'a', symbol, rate).accountRates).toEqual(expected);
});

/*
 * Checks the pure helpers behind the preset card: naming a copy, summing a preset up, and finding
 * the accounts that go along with a rename.
 */
import { expect, it } from 'vitest';
import { DEFAULT_PRESET_RULES } from '../../../shared/prop/presetRules';
import { testRules } from '../../../shared/prop/testAccount';
import { copyOfPreset, followRename, presetFacts } from './presetEdits';

const preset = { id: 'p1', name: 'Firm A', rules: DEFAULT_PRESET_RULES };

it('names a copy so that an account can take its name as its firm', () => {
  expect(copyOfPreset('p2', preset)).toEqual({ ...preset, id: 'p2', name: 'Firm A (copy)' });
  // The mark " (copy)" takes 7 characters, so a name of 80 is cut to 73 and the copy ends at 80
  // again.
  expect(copyOfPreset('p2', { ...preset, name: 'A'.repeat(80) }).name).toBe(`${'A'.repeat(73)} (copy)`);
});

it('sums a preset up', () => {
  expect(presetFacts(preset)).toBe('$50,000 · $2,000 EOD');
  const rules = { ...DEFAULT_PRESET_RULES, drawdown: 2500.5, drawdownMode: 'intraday' as const };
  expect(presetFacts({ ...preset, rules })).toBe('$50,000 · $2,500.50 intraday');
});

it.each([
  { name: 'Firm B', follows: true },
  { name: 'Other', follows: false },
  { name: 'Apex Trader Funding', follows: false },
  { name: ' ', follows: false },
])('takes the accounts of a preset along to the name "$name", unless that is empty or taken', ({ name, follows }) => {
  const account = { displayName: '', initialBalance: 50_000, isSim: false, trades: 0, balance: 50_000 };
  // Only "Eval" was filled from "Firm A". Its drawdown of 1800 has to come through the rename
  // untouched, as nothing but the firm changes.
  const accounts = [
    { ...account, name: 'Eval', prop: testRules({ firm: 'Firm A', drawdown: 1800 }) },
    { ...account, name: 'Elsewhere', prop: testRules({ firm: 'Other' }) },
    { ...account, name: 'Own', prop: null },
  ];
  const renamed = { ...preset, name };
  // The list holds the new name already, as it may after saving; the former one reaches
  // followRename as `before`.
  const presets = [renamed, { ...preset, id: 'p2', name: 'Other' }];
  const moved = { ...account, name: 'Eval', prop: testRules({ firm: name, drawdown: 1800 }) };
  expect(followRename(renamed, 'Firm A', presets, accounts)).toEqual(follows ? [moved] : null);
});

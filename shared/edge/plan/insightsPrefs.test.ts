/*
 * Follows stored preferences through upgradePrefs and then isPrefs, so that a record is judged
 * only after its gaps are filled. The last test carries one combination through saving, choosing
 * again, going neutral and removal, each step working on the result of an earlier one.
 */
import { expect, it } from 'vitest';
import { DEFAULT_PREFS, isPrefs, upgradePrefs, withCombo, withoutCombo } from './insightsPrefs';

it.each([
  {
    name: 'an older breakdown',
    stored: { dimension: 'weekday' },
    expected: { breakdown: ['weekday'], partialShare: 0.5 },
  },
  { name: 'its own breakdown', stored: { dimension: 'weekday', breakdown: [] }, expected: { breakdown: [] } },
  { name: 'no more than 5,000 trades ahead', stored: { horizon: 1_000_000 }, expected: { horizon: 5000 } },
  { name: 'as many trades ahead as there are', stored: { horizon: null }, expected: { horizon: null } },
])('a stored record keeps $name', ({ stored, expected }) => {
  // The expected record names only what differs from the defaults. Since toEqual allows no extra
  // fields, it also shows that the old dimension field is dropped.
  const upgraded = upgradePrefs(stored);
  expect(upgraded).toEqual({ ...DEFAULT_PREFS, ...expected });
  expect(isPrefs(upgraded)).toBe(true);
});

// The defaults fill every field that a record lacks, so only the one given here can make it fail.
// The plain text passes through the upgrade unchanged.
it.each([
  'text',
  { minTrades: 0 },
  { drawdownLimit: 1 },
  { drawdownDollars: 0 },
  { confidence: 0.4 },
  { horizon: '100' },
  { planChoices: [{ dimension: 'side', key: 'Long', choice: 'maybe' }] },
  { customCombos: [[{ dimension: 'side' }]] },
])('refuses %j', (stored) => expect(isPrefs(upgradePrefs(stored))).toBe(false));

it('saves a combination once, with its latest choice', () => {
  const group = { dimension: 'combo:weekday+side', key: 'Monday · Long' };
  const parts = [
    { dimension: 'weekday', key: 'Monday' },
    { dimension: 'side', key: 'Long' },
  ];
  const saved = withCombo(DEFAULT_PREFS, { parts, group, choice: 'avoid' }, []);
  expect(saved).toMatchObject({ customCombos: [parts], planChoices: [{ ...group, choice: 'avoid' }] });
  const again = withCombo(saved, { parts, group, choice: 'focus' }, [group]);
  expect(again).toMatchObject({ customCombos: [parts], planChoices: [{ ...group, choice: 'focus' }] });
  expect(withCombo(again, { parts, group, choice: 'neutral' }, [group]).planChoices).toEqual([]);
  // The same parts in another order give a different JSON text, so this one must survive the
  // removal.
  const others = [parts.toReversed()];
  const removed = withoutCombo({ ...again, customCombos: [parts, ...others] }, parts, group);
  // The page lists it for another moment, in which it may be pressed again.
  expect(withoutCombo(removed, parts, group)).toEqual({ ...DEFAULT_PREFS, customCombos: others });
});

/*
 * Checks that a renamed item is followed through a plan's rules and the stored preferences, both
 * alone and as a part of combos, and that leftovers under the new name give way to it.
 */
import { expect, it } from 'vitest';
import { DEFAULT_PREFS } from './plan/insightsPrefs';
import { renameInPrefs, renameInRules } from './renameItem';

const RENAMED = { dimension: 'tag:1', from: 'Long · fade', to: 'Late fade' };

it('takes choices along when an item of theirs is renamed, and leaves others of its name alone', () => {
  // The item's name contains the same " · " that joins the keys of a combo, so a plain text
  // replacement would go wrong. In "tag:2+tag:1" only the second "Long · fade" belongs to tag:1
  // and changes.
  const rules = {
    'tag:1': ['Breakout', 'Long · fade'],
    'tag:2': ['Long · fade'],
    'combo:tag:2+tag:1': ['Long · fade · Long · fade', 'Long · fade · Breakout'],
    'combo:side+weekday': ['Long · Monday'],
  };
  expect(renameInRules(rules, RENAMED)).toEqual({
    ...rules,
    'tag:1': ['Breakout', 'Late fade'],
    'combo:tag:2+tag:1': ['Long · fade · Late fade', 'Long · fade · Breakout'],
  });

  const part = { dimension: 'tag:1', key: 'Long · fade' };
  const prefs = {
    ...DEFAULT_PREFS,
    planChoices: [{ ...part, choice: 'focus' as const }],
    customCombos: [[part, { dimension: 'side', key: 'Long' }]],
  };
  expect(renameInPrefs(prefs, RENAMED)).toEqual({
    ...prefs,
    planChoices: [{ dimension: 'tag:1', key: 'Late fade', choice: 'focus' }],
    customCombos: [
      [
        { dimension: 'tag:1', key: 'Late fade' },
        { dimension: 'side', key: 'Long' },
      ],
    ],
  });
});

it('drops what was chosen for a deleted item that bore the new name, lest the renamed one be taken and skipped', () => {
  const earlier = { dimension: 'tag:1', key: 'Late fade' };
  const part = { dimension: 'tag:1', key: 'Long · fade' };
  const side = { dimension: 'side', key: 'Long' };
  // The dimension stays with an empty list; only its stale keys go.
  expect(renameInRules({ 'tag:1': ['Late fade'], 'combo:tag:1+side': ['Late fade · Long'] }, RENAMED)).toEqual({
    'tag:1': [],
    'combo:tag:1+side': [],
  });
  const planChoices = [
    { ...earlier, choice: 'avoid' as const },
    { ...part, choice: 'focus' as const },
  ];
  // The old "avoid" goes and the renamed item's "focus" takes over the name; a combo built on the
  // deleted item is dropped whole, not just that part.
  expect(renameInPrefs({ ...DEFAULT_PREFS, planChoices, customCombos: [[earlier, side]] }, RENAMED)).toEqual({
    ...DEFAULT_PREFS,
    planChoices: [{ ...earlier, choice: 'focus' }],
  });
});

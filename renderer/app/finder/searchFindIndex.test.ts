/*
 * Runs the search over the real index rather than a made-up one, so renaming a page, pane or
 * setting, or changing its keywords, can change the expected lists. The cases cover the blank
 * query, which gives the pages, the ranking, words in another order, accents and the limit.
 */
import { expect, it } from 'vitest';
import { PANES } from '../../dashboard/dashboardPanes';
import { PAGES } from '../../journal/pages';
import { SETTINGS_SECTIONS } from '../../settings/settingsSections';
import { buildFindIndex } from './findIndex';
import { searchFindIndex } from './searchFindIndex';

const index = buildFindIndex();

it('finds every place by its name, each page, pane and settings section among them', () => {
  const ids = index.map(({ id }) => id);
  const found = index.filter((entry) => searchFindIndex(index, entry.label, index.length).includes(entry));
  // Compares with the ids freed of duplicates, which checks two things at once: an entry its own
  // label can't find makes the left side shorter, and an id used twice makes it longer.
  expect(found.map(({ id }) => id)).toEqual([...new Set(ids)]);
  for (const { id } of PAGES) expect(ids).toContain(`page:${id}`);
  for (const id of Object.keys(PANES)) expect(ids).toContain(`pane:${id}`);
  for (const { id } of SETTINGS_SECTIONS) expect(ids).toContain(`settings:${id}`);
});

it.each([
  { query: ' ', first: ['Dashboard', 'Trades', 'Calendar', 'Goals', 'Insights', 'Reports', 'Gallery', 'Settings'] },
  {
    query: 'drawdown',
    first: [
      'Drawdown',
      'Max drawdown',
      'Current drawdown',
      'Longest drawdown',
      'Risk profile',
      'Prop accounts',
      'Accounts & commissions',
    ],
  },
  { query: 'drawdown max', first: ['Max drawdown'] },
  { query: 'Défault risk', first: ['Default risk', 'Use the default risk'] },
  { query: 'pnl', first: [] },
])('ranks the places for "$query"', ({ query, first }) => {
  expect(searchFindIndex(index, query).map((entry) => entry.label)).toEqual(first);
});

it('keeps the best of many matches', () => {
  const all = searchFindIndex(index, 'a', Number.POSITIVE_INFINITY);
  // Makes sure that the limit of 40 really cuts something off; otherwise the next check would
  // prove nothing.
  expect(all.length).toBeGreaterThan(40);
  expect(searchFindIndex(index, 'a')).toEqual(all.slice(0, 40));
});

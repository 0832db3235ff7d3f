import { expect, it } from 'vitest';
import { buildFindIndex } from './findIndex';
import { searchFindIndex } from './searchFindIndex';

const index = buildFindIndex();

it('lists every place once', () => {
  // 8 pages, 26 figures, 25 panes, 5 tabs, 5 parts of Goals, 19 sections and 84 settings
  expect(index).toHaveLength(172);
  expect(new Set(index.map((entry) => entry.id)).size).toBe(172);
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
  expect(all.length).toBeGreaterThan(40);
  expect(searchFindIndex(index, 'a')).toEqual(all.slice(0, 40));
});

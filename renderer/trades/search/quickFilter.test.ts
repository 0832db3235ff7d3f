/*
 * Runs the quick filter over four trades, with the real search text built from their fields and
 * tag names. Each case lays its own parts over the empty filter and names the ids that must
 * remain; some also check the counts.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import type { TagGroup } from '../../../shared/trades/tags';
import { isQuickFilterActive, NO_QUICK_FILTER, type QuickFilter, quickFilter } from './quickFilter';
import { tradeSearchText } from './tradeSearchText';

/**
 * Minutes of the day: Night runs from 1320 to 120, so its end is smaller than its start.
 */
const SESSIONS = [
  { label: 'Night', from: 22 * 60, to: 2 * 60 },
  { label: 'Open', from: 9 * 60, to: 11 * 60 },
];
const strategies: TagGroup = {
  id: 1,
  kind: 'strategy',
  singleChoice: false,
  name: 'Strategies',
  tags: [{ id: 7, groupId: 1, name: 'Gap Fade', retired: false, gaugeMax: null, lowerIsBetter: false }],
};
const at = (time: string) => ({ entryTime: `2025-03-03T${time}:00` });
/**
 * Trades 3 and 4 stand on the edges: 02:00 is already outside Night, while 09:00 belongs to Open.
 */
const trades = [
  testTrade({ id: 1, ...at('23:30'), journalNote: 'YES, waited. Didn’t “chase”' }),
  testTrade({
    id: 2,
    ...at('01:15'),
    symbol: 'MNQ',
    contract: 'MNQH25',
    direction: 'short',
    tags: [{ tagId: 7, score: null }],
  }),
  testTrade({ id: 3, ...at('02:00'), symbol: 'MES', contract: 'MESH25', direction: 'short' }),
  testTrade({ id: 4, ...at('09:00') }),
];

type Case = { name: string; filter: Partial<QuickFilter>; ids: number[]; counts?: object };
it.each<Case>([
  { name: 'words in any order, inside others, whatever their case', filter: { text: '  WAITED  es ' }, ids: [1] },
  { name: 'quotes typed for those of a mail', filter: { text: `didn't "chase` }, ids: [1] },
  { name: 'names of tags', filter: { text: 'fade' }, ids: [2] },
  {
    name: 'a session over midnight',
    filter: { session: 'Night' },
    ids: [1, 2],
    counts: { long: 1, short: 1, Night: 2, Open: 1 },
  },
  {
    name: 'a side, counted for each session',
    filter: { side: 'short' },
    ids: [2, 3],
    counts: { long: 2, short: 2, Night: 1, Open: 0 },
  },
  { name: 'no session that is gone', filter: { session: 'Lunch' }, ids: [1, 2, 3, 4] },
])('finds $name', ({ filter, ids, counts }) => {
  const found = quickFilter(trades, { ...NO_QUICK_FILTER, ...filter }, SESSIONS, tradeSearchText([strategies]));
  expect(found.trades.map(({ id }) => id)).toEqual(ids);
  // Spreads sides and sessions into one flat object to compare. Each count leaves out its own part
  // of the filter: with `short` chosen, `long` is still 2, but Night falls from 2 to 1.
  const { sessions, ...sides } = found.counts;
  if (counts) expect({ ...sides, ...Object.fromEntries(sessions) }).toEqual(counts);
});

it('is not in force with a blank text', () => {
  expect(isQuickFilterActive({ ...NO_QUICK_FILTER, text: '  ' })).toBe(false);
  // No session list is passed here, so an unknown label counts as in force, although `quickFilter`
  // holds nothing back for it.
  expect(isQuickFilterActive({ ...NO_QUICK_FILTER, session: 'Lunch' })).toBe(true);
});

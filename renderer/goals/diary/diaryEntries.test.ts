/*
 * Checks which entries diaryEntries lists for a period, in which order, and what a search then
 * finds in their text. The three days and one week are placed so that the first day of the week
 * decides where the week stands and whether it is in the period.
 */
import { expect, it } from 'vitest';
import type { WeekStart } from '../../../shared/time/weeks';
import { matches, searchWords } from '../../../shared/values/matches';
import { type DiaryQuery, diaryEntries } from './diaryEntries';

const BULLISH = 3;
const days = [
  { day: '2026-06-02', notes: 'CPI day.\nFlat by ten', tags: [], screenshotCount: 0 },
  { day: '2026-06-07', notes: '', tags: [{ tagId: BULLISH, score: null }], screenshotCount: 0 },
  { day: '2026-06-08', notes: 'Waited for the FOMC minutes', tags: [], screenshotCount: 1 },
];
/** Its days are 1 to 7 June, or 31 May to 6 June when weeks begin on Sunday. */
const weeks = [{ week: '2026-06-01', notes: 'Bullish on size, after CPI and FOMC' }];

/**
 * Filters the way the diary does and shortens each result: '2026-06-02' becomes '02', a week
 * becomes 'week'.
 */
function found(search: string, query: Partial<DiaryQuery> = {}, weekStart?: WeekStart): string[] {
  const all = { includeTags: false, tagNames: new Map([[BULLISH, 'Bullish']]), ...query };
  return diaryEntries(days, weeks, all, weekStart)
    .filter(({ text }) => matches(text, searchWords(search)))
    .map((entry) => (entry.kind === 'day' ? entry.day.day.slice(8) : 'week'));
}

it('lists the newest first, a week above its last day', () => {
  expect(found(' ')).toEqual(['08', 'week', '07', '02']);
  // Begun on Sunday, the week ends on 6 June and so drops below the 7th.
  expect(found('', {}, 'sunday')).toEqual(['08', '07', 'week', '02']);
});

it('keeps a week that reaches into the period', () => {
  expect(found('', { from: '2026-06-03', to: '2026-06-07' })).toEqual(['week', '07']);
  // From Monday the week begins on 1 June, a day too late; from Sunday it begins on 31 May and
  // just touches the period.
  expect(found('', { to: '2026-05-31' })).toEqual([]);
  expect(found('', { to: '2026-05-31' }, 'sunday')).toEqual(['week']);
});

it('finds words in any order, and days by their items only when asked', () => {
  // The 2nd has only CPI and the 8th only FOMC; every word must be found in the same entry.
  expect(found('fomc  cpi')).toEqual(['week']);
  expect(found('BULL')).toEqual(['week']);
  expect(found('bull', { includeTags: true })).toEqual(['week', '07']);
});

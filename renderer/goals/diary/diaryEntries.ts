import { type WeekStart, weekDaysOf } from '../../../shared/time/weeks';
import type { SessionSummary, WeeklyNote } from '../../../shared/trades/sessions';
import { compareText } from '../../../shared/values/compareText';
import { searchText } from '../../../shared/values/matches';

/** One thing written, of a day or of a week. `text` is what it is found by. */
type DiaryEntry = { key: string; text: string } & (
  | { kind: 'day'; day: SessionSummary }
  | { kind: 'week'; week: WeeklyNote }
);

export type DiaryQuery = {
  /** The first and the last day of the period; a missing end is open. */
  from?: string;
  to?: string;
  /** A day is also found by the names of its items. */
  includeTags: boolean;
  tagNames: ReadonlyMap<number, string>;
};

/** What was written in a period, newest first; a week stands just above its last day. */
export function diaryEntries(
  days: readonly SessionSummary[],
  weeks: readonly WeeklyNote[],
  query: DiaryQuery,
  weekStart: WeekStart = 'monday',
): DiaryEntry[] {
  const { from = '', to = '~', includeTags, tagNames } = query;
  const entries: DiaryEntry[] = [];
  for (const day of days) {
    if (day.day < from || day.day > to) continue;
    const names = includeTags ? day.tags.map(({ tagId }) => tagNames.get(tagId) ?? '') : [];
    entries.push({ kind: 'day', key: `${day.day}:0`, text: searchText([day.notes, ...names].join('\n')), day });
  }
  for (const week of weeks) {
    const span = weekDaysOf(week.week, weekStart);
    const [first = week.week, last = week.week] = [span[0], span[6]];
    if (last < from || first > to) continue;
    entries.push({ kind: 'week', key: `${last}:1`, text: searchText(week.notes), week });
  }
  return entries.sort((a, b) => compareText(b.key, a.key));
}

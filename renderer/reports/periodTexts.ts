/*
 * Gives the long and short names of a month or week from its key.
 */
import type { PeriodKind } from '../../shared/edge/periodSummaries';
import { type WeekStart, weekDaysOf } from '../../shared/time/weeks';
import { formatDay } from '../../shared/values/format';
import { monthLabel, shortMonth } from '../journal/dateLabels';

export type PeriodTitles = {
  /** "June 2026", "Week of 08/06/26". */
  title: (key: string) => string;
  /** "Jun 26", or the week's first day. */
  short: (key: string) => string;
};

export function periodTitles(kind: PeriodKind, weekStart: WeekStart): PeriodTitles {
  if (kind === 'month') return { title: monthLabel, short: shortMonth };
  // The key may be any day of its week: 2026-06-08 gives 7 June when weeks start on Sunday.
  // Without a first day the key itself is used.
  const firstDay = (key: string) => formatDay(weekDaysOf(key, weekStart)[0] ?? key);
  return { title: (key) => `Week of ${firstDay(key)}`, short: firstDay };
}

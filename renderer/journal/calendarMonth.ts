import { firstOfMonth } from '../../shared/time/months';
import type { WeekStart } from '../../shared/time/weeks';
import type { DateFilter } from '../../shared/trades/tradeFilter';
import { dateBounds } from './filter/period';

/** The month that a calendar shows under the filter; without a period the latest one that was traded. */
export function calendarMonth(
  date: DateFilter,
  latestDay: string | undefined,
  today: string,
  weekStart: WeekStart,
): string {
  return (dayIn(date, latestDay, today, weekStart) ?? today).slice(0, 7);
}

function dayIn(
  date: DateFilter,
  latestDay: string | undefined,
  today: string,
  weekStart: WeekStart,
): string | undefined {
  if (date.preset === 'all') return latestDay;
  const { from = today, to = today } = dateBounds(date, weekStart);
  if (date.preset !== 'year' || today < from) return from;
  // A year's first month is mostly long past: the trader wants the month they are in, or all of a year that is over.
  return to < today ? to : today;
}

/** The filter that a calendar's step to another month sets. */
export function monthFilter(date: DateFilter, month: string, step: number): DateFilter {
  return { ...date, preset: 'month', anchor: firstOfMonth(month, step) };
}

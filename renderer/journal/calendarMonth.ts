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
  const day = date.preset === 'all' ? latestDay : dateBounds(date, weekStart).from;
  return (day ?? today).slice(0, 7);
}

/** The filter that a calendar's step to another month sets. */
export function monthFilter(date: DateFilter, month: string, step: number): DateFilter {
  return { ...date, preset: 'month', anchor: firstOfMonth(month, step) };
}

/*
 * Turns a date filter into its first and last day, moves it by whole periods and puts it into
 * words. The bounds are the base: the test of a day and both labels start from them. Days are
 * texts with the year first, as "2025-03-04", so comparing them as text also puts them in order of
 * time.
 */
import { firstOfMonth } from '../../../shared/time/months';
import { addDays } from '../../../shared/time/tradingDay';
import { type WeekStart, weekDaysOf, weekKeyOf } from '../../../shared/time/weeks';
import type { DateFilter, DatePreset, TimeWindow } from '../../../shared/trades/tradeFilter';
import { formatClock } from '../../../shared/values/format';
import { monthLabel, shortDate } from '../dateLabels';

/** The first and the last day of a period; a missing end is open. */
export type DayBounds = { from?: string; to?: string };

export function dateBounds({ preset, anchor, from, to }: DateFilter, weekStart: WeekStart = 'monday'): DayBounds {
  switch (preset) {
    case 'all':
      return {};
    case 'day':
      return { from: anchor, to: anchor };
    case 'week': {
      const days = weekDaysOf(weekKeyOf(anchor, weekStart), weekStart);
      return { from: days[0], to: days[6] };
    }
    case 'month':
      // The last day is found as the day before the next month's first, so no month lengths are
      // needed: for 2025-02-14 that is 2025-03-01 less one day, 2025-02-28.
      return { from: firstOfMonth(anchor), to: addDays(firstOfMonth(anchor, 1), -1) };
    case 'year':
      return { from: `${anchor.slice(0, 4)}-01-01`, to: `${anchor.slice(0, 4)}-12-31` };
    case 'custom':
      // Ends given the wrong way round are swapped, since no day could lie within a period that
      // ends before it starts.
      return from <= to ? { from, to } : { from: to, to: from };
  }
}

export function isWithin(day: string, { from, to }: DayBounds): boolean {
  return (from === undefined || day >= from) && (to === undefined || day <= to);
}

/** The period so many steps later, or earlier when negative. */
export function stepPeriod(date: DateFilter, step: number): DateFilter {
  switch (date.preset) {
    case 'day':
      return { ...date, anchor: addDays(date.anchor, step) };
    case 'week':
      return { ...date, anchor: addDays(date.anchor, 7 * step) };
    case 'month':
      // The anchor moves to the first of the month, because a day such as the 31st doesn't exist
      // in every month.
      return { ...date, anchor: firstOfMonth(date.anchor, step) };
    case 'year':
      // Goes back to January first, then moves by twelve months a step: 2025-08-20 with a step of
      // -1 becomes 2024-01-01.
      return { ...date, anchor: firstOfMonth(`${date.anchor.slice(0, 4)}-01-01`, 12 * step) };
    default:
      return date;
  }
}

const RUNNING: Partial<Record<DatePreset, string>> = {
  day: 'Today',
  week: 'This week',
  month: 'This month',
  year: 'This year',
};

export function periodLabel(date: DateFilter, today: string, weekStart: WeekStart = 'monday'): string {
  // "All" and "custom" have no entry in the table, so they get their dated label even when today
  // lies within them.
  const running = isWithin(today, dateBounds(date, weekStart)) ? RUNNING[date.preset] : undefined;
  return running ?? datedLabel(date, weekStart);
}

/** The period by its dates, also while it runs: what is printed or saved is read when it is over. */
export function datedLabel(date: DateFilter, weekStart: WeekStart = 'monday'): string {
  const { preset, anchor } = date;
  const { from = anchor, to = anchor } = dateBounds(date, weekStart);
  switch (preset) {
    case 'all':
      return 'All time';
    case 'day':
      return shortDate(anchor);
    case 'week':
      return `Week of ${shortDate(from)}`;
    case 'month':
      return monthLabel(anchor);
    case 'year':
      return anchor.slice(0, 4);
    case 'custom':
      return from === to ? shortDate(from) : `${shortDate(from)} – ${shortDate(to)}`;
  }
}

/** "09:30–11:00" */
export function clockText({ from, to }: TimeWindow): string {
  return [from, to].map((time) => formatClock(Number(time.slice(0, 2)), Number(time.slice(3)))).join('–');
}

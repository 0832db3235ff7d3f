import { MONTHS } from '../../shared/time/dateFormat';
import { MONTH_NAMES, monthPlace } from '../../shared/time/months';
import { weekdayOf } from '../../shared/time/tradingDay';
import { shownWeekdays, WEEKDAY_LABELS, WEEKDAY_NAMES } from '../../shared/time/weekdays';
import { type WeekStart, weekDaysOf } from '../../shared/time/weeks';

// Periods are titles, not dates in a column: they read the same whichever date format the trader chose.

/** "Wednesday, 10 June 2026" */
export function longDate(day: string): string {
  return `${WEEKDAY_NAMES[weekdayOf(day)]}, ${dayNumber(day)} ${monthLabel(day)}`;
}

/** "10 Jun 2026" */
export function shortDate(day: string): string {
  return `${shortDay(day)} ${day.slice(0, 4)}`;
}

/** "10 Jun" */
export function shortDay(day: string): string {
  return `${dayNumber(day)} ${MONTHS[monthPlace(day)]}`;
}

/** "June 2026", of a month or of any day in it. */
export function monthLabel(month: string): string {
  return `${MONTH_NAMES[monthPlace(month)]} ${month.slice(0, 4)}`;
}

/** "Jan 26", of a month YYYY-MM. */
export function shortMonth(month: string): string {
  return `${MONTHS[monthPlace(month)]} ${month.slice(2, 4)}`;
}

/** "8 – 14 June 2026", with month and year on the first day only where they differ from the last day's. */
export function weekLabel(key: string, start: WeekStart = 'monday'): string {
  const days = weekDaysOf(key, start);
  const first = days[0] ?? key;
  const last = days[6] ?? key;
  let from = `${dayNumber(first)}`;
  if (first.slice(0, 4) !== last.slice(0, 4)) from += ` ${monthLabel(first)}`;
  else if (first.slice(0, 7) !== last.slice(0, 7)) from += ` ${MONTH_NAMES[monthPlace(first)]}`;
  return `${from} – ${dayNumber(last)} ${monthLabel(last)}`;
}

/** The short weekday names in the order of the week. */
export function weekdayHeads(start: WeekStart, showWeekends: boolean): string[] {
  return shownWeekdays(start, () => showWeekends).map((weekday) => WEEKDAY_LABELS[weekday] ?? '');
}

function dayNumber(day: string): number {
  return Number(day.slice(8, 10));
}

import { weekdayOf } from './tradingDay';
import type { WeekStart } from './weeks';

/** By weekday number; 0 is Sunday. */
export const WEEKDAY_LABELS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] as const;

export const WEEKDAY_NAMES = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'] as const;

export function isWeekend(day: string): boolean {
  return isWeekendDay(weekdayOf(day));
}

/** The weekday numbers from the week's first day on; Saturday and Sunday only when something happened on them. */
export function shownWeekdays(start: WeekStart, isTraded: (weekday: number) => boolean): number[] {
  const week = start === 'sunday' ? [0, 1, 2, 3, 4, 5, 6] : [1, 2, 3, 4, 5, 6, 0];
  return week.filter((weekday) => !isWeekendDay(weekday) || isTraded(weekday));
}

function isWeekendDay(weekday: number): boolean {
  return weekday === 0 || weekday === 6;
}

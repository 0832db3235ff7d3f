import { addDays, weekdayOf } from './tradingDay';

export type WeekStart = 'monday' | 'sunday';

/**
 * The Monday that names the day's week. A week that runs from Sunday to Saturday is named by the Monday inside it, so
 * that a weekly note stays with its trading days whichever day the calendar starts on.
 */
export function weekKeyOf(day: string, start: WeekStart = 'monday'): string {
  const weekday = weekdayOf(day);
  return addDays(day, start === 'monday' ? -((weekday + 6) % 7) : 1 - weekday);
}

/** The seven days, in order, of the week that the Monday names. */
export function weekDaysOf(key: string, start: WeekStart = 'monday'): string[] {
  const first = start === 'monday' ? 0 : -1;
  return Array.from({ length: 7 }, (_, place) => addDays(key, first + place));
}

export function shiftWeek(key: string, weeks: number): string {
  return addDays(key, 7 * weeks);
}

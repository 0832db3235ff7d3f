import { addDays } from '../../../shared/time/tradingDay';
import type { WeekStart } from '../../../shared/time/weeks';

export function isWeekStartDay(value: unknown): value is WeekStart {
  return value === 'monday' || value === 'sunday';
}

/** The seven days, in order, of the week that the Monday names. */
export function weekDaysOf(key: string, start: WeekStart = 'monday'): string[] {
  const first = start === 'monday' ? 0 : -1;
  return Array.from({ length: 7 }, (_, place) => addDays(key, first + place));
}

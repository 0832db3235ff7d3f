import { addDays } from '../../../shared/tradingDay';
import type { WeekStart } from '../../../shared/weeks';

export function isWeekStartDay(value: unknown): value is WeekStart {
  return value === 'monday' || value === 'sunday';
}

/** The seven days, in order, of the week that the Monday names. */
export function weekDaysOf(key: string, start: WeekStart = 'monday'): string[] {
  const first = start === 'monday' ? 0 : -1;
  return Array.from({ length: 7 }, (_, place) => addDays(key, first + place));
}

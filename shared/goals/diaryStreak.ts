import { addDays } from '../time/tradingDay';
import { isWeekend } from '../time/weekdays';

/** Diary days in a row up to the last day, or to the one before it while that day has no entry yet. */
export function diaryStreak(days: ReadonlySet<string>, from: string, last: string): number {
  let streak = 0;
  let day = days.has(last) ? last : addDays(last, -1);
  // A weekend without an entry doesn't end the row.
  while (day >= from && (days.has(day) || isWeekend(day))) {
    if (days.has(day)) streak += 1;
    day = addDays(day, -1);
  }
  return streak;
}

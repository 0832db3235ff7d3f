import { addDays } from '../time/tradingDay';
import { isWeekend } from '../time/weekdays';

/** Diary days in a row up to the last day, or to the one before it while that day has no entry yet. */
export function diaryStreak(
  days: ReadonlySet<string>,
  tradedDays: ReadonlySet<string>,
  from: string,
  last: string,
): number {
  let streak = 0;
  let day = days.has(last) ? last : addDays(last, -1);
  // A weekend or a day without trades, such as a holiday, needs no entry.
  while (day >= from && (days.has(day) || isWeekend(day) || !tradedDays.has(day))) {
    if (days.has(day)) streak += 1;
    day = addDays(day, -1);
  }
  return streak;
}

import { addDays } from '../time/tradingDay';
import { isWeekend } from '../time/weekdays';

/** Diary days in a row: the longest row of the range, and the one that still goes on at its last day. */
export function diaryStreaks(
  days: ReadonlySet<string>,
  tradedDays: ReadonlySet<string>,
  from: string,
  last: string,
): { longest: number; present: number } {
  let longest = 0;
  let present = 0;
  for (let day = from; day <= last; day = addDays(day, 1)) {
    if (days.has(day)) present += 1;
    // A weekend or a day without trades, such as a holiday, needs no entry, and the last day may still get one.
    else if (day < last && !isWeekend(day) && tradedDays.has(day)) present = 0;
    longest = Math.max(longest, present);
  }
  return { longest, present };
}

import { daysBetween } from '../../../shared/time/days';
import { firstOfMonth } from '../../../shared/time/months';
import { addDays } from '../../../shared/time/tradingDay';
import { type WeekStart, weekDaysOf, weekKeyOf } from '../../../shared/time/weeks';

/** The days of a month, YYYY-MM, after a blank for each weekday before its first. */
export function monthCells(month: string, weekStart: WeekStart): (string | null)[] {
  const first = `${month}-01`;
  const blanks = weekDaysOf(weekKeyOf(first, weekStart), weekStart).indexOf(first);
  const count = daysBetween(first, firstOfMonth(first, 1));
  return [
    ...Array.from({ length: blanks }, () => null),
    ...Array.from({ length: count }, (_, place) => addDays(first, place)),
  ];
}

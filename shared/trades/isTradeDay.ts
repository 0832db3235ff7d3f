import { isCalendarDay } from '../time/days';

const FIRST_DAY = '1970-01-01';
const LAST_DAY = '2099-12-31';

/** Whether a trade that comes from outside can be of this day: one that doesn't exist, or lies ages away, is damage. */
export function isTradeDay(day: string): boolean {
  return day >= FIRST_DAY && day <= LAST_DAY && isCalendarDay(day);
}

/*
 * Supplies the start times on offer and the words that explain each one.
 */
import { DAY_CHOICES, type DayStart, isSameStart } from '../../../shared/time/dayChoices';
import { clock } from '../../../shared/values/format';

const HALF_HOUR = 30;
const NOON = 12 * 60;

/**
 * 48 half hours, from 0 to 47 * 30 = 1410, which is 23:30.
 */
export const START_TIMES: readonly number[] = Array.from({ length: 48 }, (_, index) => index * HALF_HOUR);

export function startTimeLabel(minute: number, zone: DayStart['startZone']): string {
  if (minute === 0) return `${clock(minute)} (midnight)`;
  return isFuturesDay({ startMinute: minute, startZone: zone }) ? `${clock(minute)} (futures day)` : clock(minute);
}

/** What a start means for the trades before or after it. */
export function startHelp(start: DayStart): string {
  const where = start.startZone === 'market' ? 'New York time' : "your platform's time";
  if (start.startMinute === 0) return `Each trade counts on its calendar date in ${where}.`;
  const from = `${clock(start.startMinute)} (${where})`;
  // Midnight has already returned, so this takes starts before noon: such a day keeps the date it
  // starts on. Noon itself goes to the line below, where the day takes the next date.
  if (start.startMinute < NOON) return `Trades before ${from} count toward the day before.`;
  return `Trades from ${from} on count toward the next day${isFuturesDay(start) ? ', like the futures day' : ''}.`;
}

function isFuturesDay(start: DayStart): boolean {
  return isSameStart(start, DAY_CHOICES.futures);
}

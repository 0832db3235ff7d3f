import { validTime } from '../../../shared/trades/draft';
import { isTradeDay } from '../../../shared/trades/isTradeDay';

const OLDEST = '1970-01-01T00:00:00';

/**
 * The first of the times that a trade can have. Pages go through the days from one trade to the next: with a time that
 * can't be read, or lies ages away, they would come to no end.
 */
export function readableTime(time: string, ...others: string[]): string {
  return isReadable(time) ? time : (others.find(isReadable) ?? OLDEST);
}

/** Runs for every trade of a long list: the calendar is asked only about what isn't plainly a day of this century. */
const DAY = '(?:(?:0[1-9]|1[0-2])-(?:0[1-9]|1\\d|2[0-8])|(?:0[13-9]|1[0-2])-(?:29|30)|(?:0[13578]|1[02])-31)';
const PLAIN = new RegExp(`^20\\d\\d-${DAY}T(?:[01]\\d|2[0-3]):[0-5]\\d(?::[0-5]\\d(?:\\.\\d+)?)?$`);

function isReadable(time: string): boolean {
  return PLAIN.test(time) || (validTime(time) && isTradeDay(time.slice(0, 10)));
}

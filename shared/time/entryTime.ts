import type { StoredTrade } from '../trades/trade';
import { entryDay, minuteIn, weekdayOf } from './tradingDay';

type Entered = Pick<StoredTrade, 'entryTime'>;

/** Minute of the day on the platform's clock; the trading-day rules don't move it. */
export function entryMinute({ entryTime }: Entered): number {
  return minuteIn(entryTime);
}

/** Weekday of the trading day, 0 for Sunday: a trade of Sunday evening may belong to Monday. */
export function entryWeekday(trade: Entered): number {
  return weekdayOf(entryDay(trade));
}

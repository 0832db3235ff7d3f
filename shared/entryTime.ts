import type { StoredTrade } from './trade';
import { entryDay, weekdayOf } from './tradingDay';

type Entered = Pick<StoredTrade, 'entryTime'>;

/** Minute of the day on the platform's clock; the trading-day rules don't move it. */
export function entryMinute({ entryTime }: Entered): number {
  return (Number(entryTime.slice(11, 13)) || 0) * 60 + (Number(entryTime.slice(14, 16)) || 0);
}

/** Weekday of the trading day, 0 for Sunday: a trade of Sunday evening may belong to Monday. */
export function entryWeekday(trade: Entered): number {
  return weekdayOf(entryDay(trade));
}

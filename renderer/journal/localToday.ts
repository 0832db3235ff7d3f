import { localDay } from '../../shared/time/days';
import { tradingDayAt } from '../../shared/time/tradingDay';

/** The trading day of this moment; the computer's own date until the trading-day rules are loaded. */
export function localToday(now = new Date()): string {
  return tradingDayAt(now.getTime()) ?? localDay(now);
}

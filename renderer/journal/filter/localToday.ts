import { tradingDayAt } from '../../../shared/time/tradingDay';

/** The trading day of this moment; the computer's own date until the trading-day rules are loaded. */
export function localToday(now = new Date()): string {
  const day = tradingDayAt(now.getTime());
  if (day !== null) return day;
  return new Date(now.getTime() - now.getTimezoneOffset() * 60_000).toISOString().slice(0, 10);
}

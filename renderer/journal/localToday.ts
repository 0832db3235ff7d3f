import { localDay } from '../../shared/time/days';
import { idleSundayAt, tradingDayAt } from '../../shared/time/tradingDay';
import { type WeekStart, weekKeyOf } from '../../shared/time/weeks';
import type { DatePreset } from '../../shared/trades/tradeFilter';

/** The trading day of this moment; the computer's own date until the trading-day rules are loaded. */
export function localToday(now = new Date()): string {
  return tradingDayAt(now.getTime()) ?? localDay(now);
}

/** The day that is looked back from: until the evening's session opens, a Sunday counts as Monday in name only. */
export function lookingBackFrom(now = new Date()): string {
  return idleSundayAt(now.getTime()) ?? localToday(now);
}

/**
 * A day of the running period. The week is the one that the trader looks back on for as long as a Sunday counts as
 * Monday in name only; its Monday stands for it, which stays in the week whichever day that starts on.
 */
export function todayIn(period: DatePreset, weekStart: WeekStart, now = new Date()): string {
  const sunday = period === 'week' ? idleSundayAt(now.getTime()) : null;
  return sunday === null ? localToday(now) : weekKeyOf(sunday, weekStart);
}

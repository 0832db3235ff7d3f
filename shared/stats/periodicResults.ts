import { netPnl } from '../risk';
import type { StoredTrade } from '../trade';
import { entryDay, isoDay } from '../tradingDay';
import { isWeekend } from '../weekdays';
import type { DayResult } from './dailyResults';
import type { ValueFunction } from './valueFunction';

const DAY_MS = 86_400_000;

/** The result of every day on which the trader could have traded; weekdays without trades count as 0. */
export function periodicResults(trades: readonly StoredTrade[], value: ValueFunction = netPnl): DayResult[] {
  return sumsPerPeriod(
    trades.map((trade) => entryDay(trade)),
    trades.map((trade) => value(trade)),
  );
}

/** Of each trade its day and its result. */
export function sumsPerPeriod(days: readonly string[], results: readonly number[]): DayResult[] {
  const sums = new Map<string, number>();
  days.forEach((day, place) => {
    sums.set(day, (sums.get(day) ?? 0) + (results[place] ?? 0));
  });
  return tradingCalendar(sums).map((day) => ({ day, result: sums.get(day) ?? 0 }));
}

/** Every weekday from the first to the last traded day, and the weekend days among the traded ones. */
export function tradingCalendar(traded: ReadonlyMap<string, unknown>): string[] {
  const known = [...traded.keys()].sort();
  const last = Date.parse(known.at(-1) ?? '');
  const days: string[] = [];
  for (let midnight = Date.parse(known[0] ?? ''); midnight <= last; midnight += DAY_MS) {
    const day = isoDay(midnight);
    if (traded.has(day) || !isWeekend(day)) days.push(day);
  }
  return days;
}

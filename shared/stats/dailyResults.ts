import { roundCents } from '../money';
import { netPnl } from '../risk';
import type { StoredTrade } from '../trade';
import { entryDay } from '../tradingDay';
import type { ValueFunction } from './valueFunction';

export type DayResult = { day: string; result: number };

/** The result of each trading day that has trades, first day first. */
export function dailyResults(trades: readonly StoredTrade[], value: ValueFunction = netPnl): DayResult[] {
  return sumsPerDay(
    trades.map((trade) => entryDay(trade)),
    trades.map((trade) => value(trade)),
  );
}

/** Of each trade its day and its result. */
export function sumsPerDay(days: readonly string[], results: readonly number[]): DayResult[] {
  const sums = new Map<string, number>();
  days.forEach((day, place) => {
    sums.set(day, roundCents((sums.get(day) ?? 0) + (results[place] ?? 0)));
  });
  return [...sums.keys()].sort().map((day) => ({ day, result: sums.get(day) ?? 0 }));
}

/*
 * Turns trades into one result per day, booked on the day of entry. `sumsPerDay` also takes rows
 * that already carry a day and a result.
 */
import { entryDay } from '../time/tradingDay';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundSum } from '../values/money';
import type { ValueFunction } from './valueFunction';

export type DayResult = { day: string; result: number };

/** The result of each trading day that has trades, first day first. */
export function dailyResults(trades: readonly StoredTrade[], value: ValueFunction = netPnl): DayResult[] {
  return sumsPerDay(trades.map((trade) => ({ day: entryDay(trade), result: value(trade) })));
}

export function sumsPerDay(results: readonly DayResult[]): DayResult[] {
  const sums = new Map<string, number>();
  for (const { day, result } of results) sums.set(day, roundSum((sums.get(day) ?? 0) + result));
  // The map keeps the order of first appearance; sorting the text puts days written year first
  // into calendar order.
  return [...sums.keys()].sort().map((day) => ({ day, result: sums.get(day) ?? 0 }));
}

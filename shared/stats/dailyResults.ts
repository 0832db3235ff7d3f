import { roundCents } from '../money';
import { netPnl } from '../risk';
import type { StoredTrade } from '../trade';
import { entryDay } from '../tradingDay';
import type { ValueFunction } from './valueFunction';

export type DayResult = { day: string; result: number };

/** The result of each trading day that has trades, first day first. */
export function dailyResults(trades: readonly StoredTrade[], value: ValueFunction = netPnl): DayResult[] {
  const results = new Map<string, number>();
  for (const trade of trades) {
    const day = entryDay(trade);
    results.set(day, roundCents((results.get(day) ?? 0) + value(trade)));
  }
  return [...results.keys()].sort().map((day) => ({ day, result: results.get(day) ?? 0 }));
}

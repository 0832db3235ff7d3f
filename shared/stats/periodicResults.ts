import { DAY_MS } from '../time/days';
import { entryDay, isoDay } from '../time/tradingDay';
import { isWeekend } from '../time/weekdays';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import type { DayResult } from './dailyResults';
import type { ValueFunction } from './valueFunction';

/** The result of every day on which the trader could have traded; weekdays without trades count as 0. */
export function periodicResults(trades: readonly StoredTrade[], value: ValueFunction = netPnl): DayResult[] {
  return sumsPerPeriod(trades.map((trade) => ({ day: entryDay(trade), result: value(trade) })));
}

export function sumsPerPeriod(results: readonly DayResult[]): DayResult[] {
  const sums = new Map<string, number>();
  for (const { day, result } of results) sums.set(day, (sums.get(day) ?? 0) + result);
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

import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { type DayResult, dailyResults } from './dailyResults';
import type { ValueFunction } from './valueFunction';

export type BestAndWorst<Day extends DayResult = DayResult> = { best: Day; worst: Day };

export function bestAndWorstDay(trades: readonly StoredTrade[], value: ValueFunction = netPnl): BestAndWorst | null {
  return bestAndWorst(dailyResults(trades, value));
}

/** Of equal days the earliest; null without days. */
export function bestAndWorst<Day extends DayResult>(days: readonly Day[]): BestAndWorst<Day> | null {
  const [first] = days;
  if (!first) return null;
  let best = first;
  let worst = first;
  for (const day of days) {
    if (day.result > best.result) best = day;
    if (day.result < worst.result) worst = day;
  }
  return { best, worst };
}

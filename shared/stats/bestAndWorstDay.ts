import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { type DayResult, dailyResults } from './dailyResults';
import type { ValueFunction } from './valueFunction';

export type BestAndWorst = { best: DayResult; worst: DayResult };

export function bestAndWorstDay(trades: readonly StoredTrade[], value: ValueFunction = netPnl): BestAndWorst | null {
  return bestAndWorst(dailyResults(trades, value));
}

/** Of equal days the earliest; null without days. */
export function bestAndWorst(days: readonly DayResult[]): BestAndWorst | null {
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

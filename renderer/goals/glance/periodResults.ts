import type { Goal } from '../../../shared/goals/goals';
import { goalTrades, goalValue, sumsByDay } from '../../../shared/goals/goalTrades';
import type { RMode } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { roundCents, roundSum } from '../../../shared/values/money';

export type PeriodResults = ReadonlyMap<string, number>;
type Counted = Pick<Goal, 'unit' | 'accounts'>;

/** The result of each traded day; a day whose trades have no R came to 0. */
export function dayResults(
  goal: Counted,
  trades: readonly StoredTrade[],
  from: string,
  to: string,
  rMode: RMode,
): PeriodResults {
  const value = goalValue(goal, rMode);
  return sumsByDay(goalTrades(goal, trades, from, to), (trade) => value(trade) ?? 0);
}

/** The same by month, as YYYY-MM. */
export function monthResults(days: PeriodResults): PeriodResults {
  const months = new Map<string, number>();
  for (const [day, result] of days) {
    const month = day.slice(0, 7);
    months.set(month, roundSum((months.get(month) ?? 0) + result));
  }
  return months;
}

export type Extreme = { key: string; result: number };

/** The highest gain and the greatest loss; of equal ones the first met, which is the latest. */
export function extremesOf(results: PeriodResults): { best?: Extreme; worst?: Extreme } {
  let best: Extreme | undefined;
  let worst: Extreme | undefined;
  for (const [key, sum] of results) {
    const result = roundCents(sum);
    if (result > (best?.result ?? 0)) best = { key, result };
    if (result < (worst?.result ?? 0)) worst = { key, result };
  }
  return { best, worst };
}

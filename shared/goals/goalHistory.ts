import type { StoredTrade } from '../trades/trade';
import { roundCents, roundSum } from '../values/money';
import { periodOf, stepPeriod } from './goalPeriods';
import { type GoalContext, isAtLeast } from './goalStatus';
import type { Goal, GoalPeriod } from './goals';
import { goalTrades, goalValue, sumsByDay } from './goalTrades';

/** The result of one whole period, in the goal's unit. */
export type GoalHistoryEntry = { from: string; result: number; reached: boolean };

/** How many periods a history shows. */
const HISTORY_COUNT: Record<GoalPeriod, number> = { day: 12, week: 12, month: 12, quarter: 8, year: 5 };

/** The goal's last periods, the current one last, whether the goal existed then or not. */
export function goalHistory(
  goal: Goal,
  trades: readonly StoredTrade[],
  { today, weekStart, rMode }: Pick<GoalContext, 'today' | 'weekStart' | 'rMode'>,
  count = HISTORY_COUNT[goal.period],
): GoalHistoryEntry[] {
  const { period, target } = goal;
  const current = periodOf(period, today, weekStart).from;
  const starts = Array.from({ length: count }, (_, place) => stepPeriod(period, current, place - count + 1));
  const sums = new Map(starts.map((from) => [from, 0]));
  const shown = goalTrades(goal, trades, starts[0] ?? current, today);
  for (const [day, sum] of sumsByDay(shown, goalValue(goal, rMode))) {
    const { from } = periodOf(period, day, weekStart);
    sums.set(from, roundSum((sums.get(from) ?? 0) + sum));
  }
  return [...sums].map(([from, sum]) => {
    const result = roundCents(sum);
    return { from, result, reached: isAtLeast(result, target) };
  });
}

import type { StoredTrade } from '../trades/trade';
import { roundCents, roundSum } from '../values/money';
import { periodOf, stepPeriod } from './goalPeriods';
import { type GoalContext, isAtLeast } from './goalStatus';
import type { Goal, GoalPeriod } from './goals';
import { goalTrades, goalValue, sumsByDay } from './goalTrades';

/** The result of one whole period, in the goal's unit. */
export type GoalHistoryEntry = {
  from: string;
  result: number;
  reached: boolean;
  /** Over without the target; nothing was missed before the first trade. */
  missed: boolean;
};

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
  let first = current;
  for (const [day, sum] of sumsByDay(goalTrades(goal, trades, '', today), goalValue(goal, rMode))) {
    const { from } = periodOf(period, day, weekStart);
    if (from < first) first = from;
    const before = sums.get(from);
    if (before !== undefined) sums.set(from, roundSum(before + sum));
  }
  return [...sums].map(([from, sum]) => {
    const result = roundCents(sum);
    const reached = isAtLeast(result, target);
    return { from, result, reached, missed: !reached && from >= first && from < current };
  });
}

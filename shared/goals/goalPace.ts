import { addDays } from '../time/tradingDay';
import { isWeekend } from '../time/weekdays';
import type { StoredTrade } from '../trades/trade';
import { roundCents, roundSum } from '../values/money';
import { type DayRange, elapsedDays, goalRange } from './goalPeriods';
import { expectedBy, type GoalContext } from './goalStatus';
import type { Goal } from './goals';
import { goalTrades, goalValue, sumsByDay } from './goalTrades';

/** How a profit goal fills up over its range, in its unit. */
export type GoalPace = DayRange & {
  days: string[];
  /** The running result at the end of each day; null after today. */
  cumulative: (number | null)[];
  /** Days gone by, today included. */
  dayNumber: number;
  totalDays: number;
  /** Where an even pace stands today. */
  expected: number;
  remaining: number;
  /** Days still to trade: those after today, and today until it has a trade. */
  daysLeft: number;
  /** Weekdays among them. */
  tradingDaysLeft: number;
  /** What each weekday left has to bring; null when none is left. */
  neededPerDay: number | null;
  neededAtStart: number | null;
  /** The result by the range's end at the rate so far. */
  projected: number;
  /** The trades that the result comes from. */
  trades: StoredTrade[];
};

export function goalPace(
  goal: Goal,
  trades: readonly StoredTrade[],
  { today, weekStart, rMode }: Pick<GoalContext, 'today' | 'weekStart' | 'rMode'>,
): GoalPace {
  const range = goalRange(goal, today, weekStart);
  const { from, to } = range;
  const { gone, total } = elapsedDays(range, today);
  const days = Array.from({ length: total }, (_, place) => addDays(from, place));

  const value = goalValue(goal, rMode);
  const counted = goalTrades(goal, trades, from, today < to ? today : to).filter((trade) => value(trade) !== null);
  const sums = sumsByDay(counted, value);
  let sum = 0;
  const cumulative = days.map((day) => {
    if (day > today) return null;
    sum = roundSum(sum + (sums.get(day) ?? 0));
    return roundCents(sum);
  });
  const current = roundCents(sum);

  const remaining = roundCents(Math.max(0, goal.target - current));
  const isTraded = goalTrades(goal, trades, today, today).length > 0;
  const daysLeft = days.filter((day) => (isTraded ? day > today : day >= today));
  const tradingDaysLeft = weekdaysOf(daysLeft);
  return {
    from,
    to,
    days,
    cumulative,
    dayNumber: gone,
    totalDays: total,
    expected: roundCents(expectedBy(goal.target, range, today)),
    remaining,
    daysLeft: daysLeft.length,
    tradingDaysLeft,
    neededPerDay: perDay(remaining, tradingDaysLeft),
    neededAtStart: perDay(goal.target, weekdaysOf(days)),
    projected: gone === 0 ? 0 : roundCents((current / gone) * total),
    trades: counted,
  };
}

function weekdaysOf(days: readonly string[]): number {
  return days.filter((day) => !isWeekend(day)).length;
}

function perDay(amount: number, days: number): number | null {
  return days === 0 ? null : roundCents(amount / days);
}

/*
 * Turns a goal and the journal's trades into the figure, status and bar shown for it today.
 * `goalProgress` first fixes the range, then `measure` picks the calculation by goal type: sums
 * and streaks go through `filling`, percentages through `keptShare`, limits per day through
 * `dailyRule`, and prop goals to `propProgress`. A filling goal is reached the moment it is full,
 * whereas percentages and daily limits can be reached only on the range's last day.
 */
import { entryDay } from '../time/tradingDay';
import { outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import { percentOf } from '../values/percentOf';
import { checklistComplete, checklistLists } from './checklists';
import { diaryStreaks } from './diaryStreaks';
import { type DayRange, goalRange } from './goalPeriods';
import {
  clamp,
  expectedBy,
  filling,
  type GoalContext,
  type GoalMeasure,
  type GoalProgress,
  isNearTarget,
  meetsPercent,
  unmeasured,
} from './goalStatus';
import type { Goal } from './goals';
import { goalTrades, goalValue, sumsByDay } from './goalTrades';
import { propProgress } from './propGoals';

/** How a goal stands today, over all trades of the journal. */
export function goalProgress(goal: Goal, trades: readonly StoredTrade[], context: GoalContext): GoalProgress {
  const range = goalRange(goal, context.today, context.weekStart);
  return { goal, ...range, ...measure(goal, trades, context, range) };
}

/** A goal that is over isn't warned about: nothing can be done for it any more. */
export function needsWarning({ goal, status, to }: GoalProgress, today: string): boolean {
  // Days are ISO text, so comparing strings compares dates. The last day itself still warns.
  return goal.warn && to >= today && (status === 'atRisk' || status === 'behind' || status === 'broken');
}

function measure(goal: Goal, trades: readonly StoredTrade[], context: GoalContext, range: DayRange): GoalMeasure {
  const { today, rMode } = context;
  // Must come before anything is counted: with today ahead of the range there is no valid span
  // from `range.from` to `last`.
  if (today < range.from) return unmeasured('notStarted');
  const ended = today >= range.to;
  const last = ended ? range.to : today;
  // A function, so that prop goals, which don't use it, skip the filtering of trades.
  const counted = () => goalTrades(goal, trades, range.from, last);

  switch (goal.type) {
    case 'profit': {
      const all = counted();
      const results = all.map(goalValue(goal, rMode)).filter((result) => result !== null);
      // Rounded after adding, never per trade: 200 results of 0.005R are 1R, not 2R. The expected
      // pace below is rounded too, so both sides are compared as shown.
      const sum = roundCents(results.reduce((total, result) => total + result, 0));
      return {
        ...filling(sum, results.length, goal.target, roundCents(expectedBy(goal.target, range, today))),
        withoutRisk: all.length - results.length,
      };
    }
    case 'winRate': {
      // Break-even trades leave both sides of the share: one win, one loss and one break-even make
      // 50%.
      const decided = counted()
        .map(outcome)
        .filter((result) => result !== 'breakeven');
      return keptShare(decided.filter((result) => result === 'win').length, decided.length, goal.target, ended);
    }
    case 'checklist': {
      const lists = checklistLists(context.checklists);
      const all = counted();
      const complete = all.filter((trade) => checklistComplete(trade, lists));
      return keptShare(complete.length, all.length, goal.target, ended);
    }
    case 'maxLoss': {
      const all = counted();
      const value = goalValue(goal, rMode);
      // The target is a positive loss, so it is negated to bound the day's net from below: 250
      // becomes a floor of -250.
      return {
        ...dailyRule(sumsByDay(all, value), -goal.target, ended, 'least'),
        withoutRisk: all.filter((trade) => value(trade) === null).length,
      };
    }
    case 'trades':
      return dailyRule(countsByDay(counted()), goal.target, ended, 'most');
    case 'streak': {
      const tradedDays = new Set(counted().map(entryDay));
      const { longest, present } = diaryStreaks(context.diaryDays, tradedDays, range.from, last);
      // A trader who was away has left nothing out.
      if (longest === 0 && tradedDays.size === 0) return { ...unmeasured('noDays'), current: 0 };
      // What was reached isn't taken back. A row can begin on any day, so one day of it is on track.
      return filling(longest >= goal.target ? longest : present, goal.target, goal.target, 1);
    }
    default:
      // The cases above have narrowed `goal.type` to the prop kinds, so it is passed on its own
      // beside the goal.
      return propProgress(goal, goal.type, context, range, ended);
  }
}

/** Of a percentage that has to hold until the range's last day. */
function keptShare(hits: number, total: number, target: number, ended: boolean): GoalMeasure {
  if (total === 0) return unmeasured('noDays');
  const current = percentOf(hits / total);
  // Tests the unrounded share, since one of three is shown as 33.3 but meets 33.33.
  const kept = meetsPercent(hits / total, target);
  const measured = { current, of: total, fraction: clamp(current / target), reached: kept && ended };
  if (kept) return { ...measured, status: ended ? 'reached' : 'onTrack' };
  return { ...measured, status: isNearTarget(current, target) ? 'atRisk' : 'behind' };
}

/** Of a limit that no day may pass. */
function dailyRule(
  days: ReadonlyMap<string, number>,
  limit: number,
  ended: boolean,
  side: 'least' | 'most',
): GoalMeasure {
  if (days.size === 0) return { ...unmeasured('noDays'), current: 0 };
  // Strict on both sides, so a day exactly at the limit keeps the rule.
  const isPast = (value: number, bound: number) => (side === 'most' ? value > bound : value < bound);
  let broken = 0;
  let worst: GoalMeasure['worst'];
  for (const [day, sum] of days) {
    // Rounding comes before the comparison: -1.004R counts as -1.00R and doesn't break a limit of
    // 1R.
    const value = roundCents(sum);
    if (!isPast(value, limit)) continue;
    broken += 1;
    // Of equally bad days the first one visited stays, so the order of `days` decides which is
    // named.
    if (!worst || isPast(value, worst.value)) worst = { day, value };
  }
  const kept = days.size - broken;
  const measured = { current: kept, of: days.size, fraction: kept / days.size };
  // One broken day settles the goal for the whole range; later good days only raise `current`.
  if (worst) return { ...measured, reached: false, status: 'broken', worst };
  return { ...measured, reached: ended, status: ended ? 'reached' : 'onTrack' };
}

/**
 * Days keep the order in which the trades first mention them, which `dailyRule` relies on for
 * ties.
 */
function countsByDay(trades: readonly StoredTrade[]): Map<string, number> {
  const counts = new Map<string, number>();
  for (const trade of trades) {
    const day = entryDay(trade);
    counts.set(day, (counts.get(day) ?? 0) + 1);
  }
  return counts;
}

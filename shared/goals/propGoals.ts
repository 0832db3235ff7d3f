/*
 * Measures goals on prop accounts from dated events such as fees and payouts instead of trades.
 * The events are first narrowed to the goal's days, accounts and kinds, then reduced to one
 * figure, which propProgress compares with the target. Ceilings and the return on cost are judged
 * here, while the remaining types are handed on to filling with the amount expected by today.
 */
import type { PropEvent, PropEventKind } from '../prop/propEvents';
import { roundCents } from '../values/money';
import { percentOf } from '../values/percentOf';
import type { DayRange } from './goalPeriods';
import {
  clamp,
  expectedBy,
  filling,
  type GoalContext,
  type GoalMeasure,
  isNearTarget,
  meetsPercent,
  unmeasured,
} from './goalStatus';
import { type Goal, isCeilingGoal, type PropGoalType } from './goals';

/** What each goal is made of. */
const KINDS: Record<PropGoalType, readonly PropEventKind[]> = {
  propExpense: ['fee'],
  propReturn: ['fee', 'payout'],
  propBlown: ['blown'],
  propPassed: ['passed'],
  propPayouts: ['payout'],
  propPaid: ['payout'],
  propNet: ['fee', 'payout'],
};

type PropGoalValue = {
  /** Null for a return on cost without any fee. */
  current: number | null;
  /**
   * Kept beside the figure because propProgress needs their number, and works out the return again
   * from them without rounding.
   */
  events: PropEvent[];
};

/** What the goal's accounts came to from one day to another, both included. */
function propGoalValue(
  { accounts }: Pick<Goal, 'accounts'>,
  type: PropGoalType,
  events: readonly PropEvent[],
  from: string,
  to: string,
): PropGoalValue {
  const counted = events.filter(
    ({ day, account, kind }) =>
      day >= from && day <= to && KINDS[type].includes(kind) && (accounts.length === 0 || accounts.includes(account)),
  );
  return { current: figureOf(type, counted), events: counted };
}

/**
 * Expects events already narrowed to the kinds of the type. With a fee of 150 and a payout of 600,
 * propNet gives 450 and propReturn a share of 450 / 150 = 3, which is then turned into a
 * percentage.
 */
function figureOf(type: PropGoalType, events: readonly PropEvent[]): number | null {
  const fees = totalOf(events, 'fee');
  const paid = totalOf(events, 'payout');
  switch (type) {
    case 'propExpense':
      return fees;
    case 'propPaid':
      return paid;
    case 'propNet':
      return roundCents(paid - fees);
    case 'propReturn': {
      const share = returnOnCost(events);
      return share === null ? null : percentOf(share);
    }
    // The blown, passed and payout counts end here; the length is right only because KINDS has
    // left a single kind in the list.
    default:
      return events.length;
  }
}

/** Null without any fee. */
function returnOnCost(events: readonly PropEvent[]): number | null {
  const fees = totalOf(events, 'fee');
  // Without fees there is nothing to divide by, so the result is null and not zero.
  return fees === 0 ? null : (totalOf(events, 'payout') - fees) / fees;
}

function totalOf(events: readonly PropEvent[], kind: PropEventKind): number {
  // Rounded once after adding up, so that floating-point remainders don't reach the comparisons
  // with zero and the target.
  return roundCents(events.reduce((total, event) => (event.kind === kind ? total + event.amount : total), 0));
}

/** How a prop goal stands; `ended` from the range's last day on. */
export function propProgress(
  goal: Goal,
  type: PropGoalType,
  { today, propEvents }: GoalContext,
  range: DayRange,
  ended: boolean,
): GoalMeasure {
  // While the range is still running, events dated after today are left out; once it has ended,
  // those after its last day are.
  const { current, events } = propGoalValue(goal, type, propEvents, range.from, ended ? range.to : today);
  const of = events.length;
  const { target } = goal;
  // Only propReturn can be null here; a figure of zero is a real result and is judged below.
  if (current === null) return unmeasured('noDays', of);
  const measured = { current, of, fraction: clamp(current / target) };

  // A ceiling breaks at once but is reached only when the range has ended. With a target of 2
  // blown accounts, 2 still hold and a third breaks it.
  if (isCeilingGoal(type)) {
    if (current > target) return { ...measured, reached: false, status: 'broken' };
    return { ...measured, reached: ended, status: ended ? 'reached' : 'onTrack' };
  }
  if (type === 'propReturn') {
    // Judged by the unrounded share, so that rounding the displayed figure can't decide it. The
    // fallback to 0 only satisfies the type checker, since a null return has already left above.
    const reached = meetsPercent(returnOnCost(events) ?? 0, target);
    if (reached) return { ...measured, reached, status: 'reached' };
    return { ...measured, reached, status: isNearTarget(current, target) ? 'atRisk' : 'behind' };
  }
  return filling(current, of, target, expectedBy(target, range, today));
}

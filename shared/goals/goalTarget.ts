import { isCalendarDay } from '../time/days';
import { isOneOf } from '../values/checks';
import { roundCents } from '../values/money';
import { typedNumber } from '../values/typedNumber';
import { type GoalType, isPercentGoal, isWholeGoal, MAX_TARGET } from './goals';

/** Reads a typed target such as "$1,000.50", "50%" or "2R"; NaN when it is no decimal number. */
export function readTarget(text: string, type: GoalType): number {
  const target = typedNumber(text.replace(/[$%Rr\s]/g, '')) ?? Number.NaN;
  // Results are kept in cents: a finer target could never be met exactly.
  return isAmountGoal(type) ? roundCents(target) : target;
}

function isAmountGoal(type: GoalType): boolean {
  return isOneOf(type, ['profit', 'maxLoss', 'propExpense', 'propPaid', 'propNet']);
}

/** Why the goal can't be saved, or null when it can; empty while there is no target to complain about. */
export function goalProblem(type: GoalType, targetText: string, start: string): string | null {
  if (targetText.trim() === '') return '';
  const target = readTarget(targetText, type);
  if (!(Number.isFinite(target) && target > 0)) return 'The target must be above 0.';
  if (isPercentGoal(type) && target > 100) return 'A percentage can be at most 100.';
  if (target > MAX_TARGET) return 'The target can be at most 1,000,000,000.';
  if (isWholeGoal(type) && !Number.isInteger(target)) return 'Use a whole number.';
  return isCalendarDay(start) ? null : 'Pick a start date.';
}

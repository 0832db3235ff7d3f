import { isCalendarDay } from '../time/days';
import { isOneOf } from '../values/checks';
import { roundCents } from '../values/money';
import { numberRefusal } from '../values/numberRefusal';
import { typedAmount } from '../values/typedAmount';
import { typedNumber } from '../values/typedNumber';
import { type Goal, type GoalType, isMoneyGoal, isPercentGoal, isWholeGoal, MAX_TARGET } from './goals';

/** What a typed target is read by. */
type TypedTarget = Pick<Goal, 'type' | 'unit'> & { target: string };

/** Reads a typed target such as "$1,000.50", "50%" or "2R"; NaN when it is no decimal number. */
export function readTarget({ type, unit, target: text }: TypedTarget): number {
  const isAmount = isAmountGoal(type);
  const isInR = isMoneyGoal(type) && unit === 'r';
  const read = isAmount && !isInR ? typedAmount : typedNumber;
  const target = read(text.replace(/[$%Rr\s]/g, '')) ?? Number.NaN;
  // Results are kept in cents: a finer target could never be met exactly.
  return isAmount ? roundCents(target) : target;
}

function isAmountGoal(type: GoalType): boolean {
  return isOneOf(type, ['profit', 'maxLoss', 'propExpense', 'propPaid', 'propNet']);
}

/** Why the goal can't be saved, or null when it can; empty while there is no target to complain about. */
export function goalProblem(draft: TypedTarget & Pick<Goal, 'start'>): string | null {
  const { type, target: text, start } = draft;
  if (text.trim() === '') return '';
  const target = readTarget(draft);
  if (!(Number.isFinite(target) && target > 0)) return numberRefusal(text, target, 'The target must be above 0.');
  if (isPercentGoal(type) && target > 100) return 'A percentage can be at most 100.';
  if (target > MAX_TARGET) return 'The target can be at most 1,000,000,000.';
  if (isWholeGoal(type) && !Number.isInteger(target)) return 'Use a whole number.';
  return isCalendarDay(start) ? null : 'Pick a start date.';
}

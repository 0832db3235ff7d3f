/*
 * Names the period of a goal: both dates if the goal doesn't repeat or hasn't begun, else the
 * calendar name, or a phrase such as "this week" for days and weeks.
 */
import type { DayRange } from '../../../shared/goals/goalPeriods';
import type { Goal } from '../../../shared/goals/goals';
import { monthName, quarterName } from '../../../shared/time/months';
import { formatDay } from '../../../shared/values/format';
import { PERIOD_NOTE, repeats } from '../progressTexts';

/** The name of the period that the goal runs in. */
export function periodLabel(goal: Goal, { from, to }: DayRange, today: string): string {
  // Days are YYYY-MM-DD, so comparing them as text compares them in time.
  if (!repeats(goal) || today < from) return `${formatDay(from)} to ${formatDay(to)}`;
  switch (goal.period) {
    case 'month':
      return monthName(from);
    case 'quarter':
      return quarterName(from);
    case 'year':
      return from.slice(0, 4);
    default:
      return PERIOD_NOTE[goal.period];
  }
}

import type { Goal } from '../../shared/goals/goals';
import { monthName, quarterName } from '../../shared/time/months';
import { isOneOf } from '../../shared/values/checks';

/** The period that the page looks at. */
export type GoalView = 'month' | 'quarter' | 'year';

export const VIEWS: readonly { value: GoalView; label: string }[] = [
  { value: 'month', label: 'Month' },
  { value: 'quarter', label: 'Quarter' },
  { value: 'year', label: 'Year' },
];

export function isView(value: unknown): value is GoalView {
  return isOneOf(value, ['month', 'quarter', 'year']);
}

/** The name of the running period. */
export function viewLabel(view: GoalView, today: string): string {
  if (view === 'month') return monthName(today);
  return view === 'quarter' ? quarterName(today) : today.slice(0, 4);
}

/** The goal to show in full: the chosen one, else the one that fits the view best. Only profit goals have a pace. */
export function featuredGoal(goals: readonly Goal[], chosen: string, view: GoalView): Goal | undefined {
  const profit = goals.filter(({ type }) => type === 'profit');
  return profit.find(({ id }) => id === chosen) ?? profit.find(({ period }) => period === view) ?? profit[0];
}

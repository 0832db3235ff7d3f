import type { GoalContext } from './goalStatus';
import type { Goal } from './goals';

/** A monthly profit goal of 1,000 for ever, in which only what a test names matters. */
export function testGoal(changes: Partial<Goal> = {}): Goal {
  return {
    id: 'a',
    title: 'Goal',
    type: 'profit',
    period: 'month',
    target: 1000,
    unit: 'dollars',
    accounts: [],
    start: '2000-01-01',
    warn: true,
    repeat: true,
    ...changes,
  };
}

export function contextOn(today: string, changes: Partial<GoalContext> = {}): GoalContext {
  return {
    today,
    weekStart: 'monday',
    rMode: 'net',
    checklists: [],
    diaryDays: new Set(),
    propEvents: [],
    ...changes,
  };
}

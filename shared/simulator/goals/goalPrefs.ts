/*
 * Guards stored goal preferences and gives a default, whose single goal has no value and so stays
 * unmeasured.
 */
import { isRecord } from '../../values/checks';
import { type EdgeGoal, isGoalList } from './edgeGoals';

type GoalPrefs = {
  /** Kept as it was stored; nothing reads it any more. */
  open: boolean;
  goals: EdgeGoal[];
};

export const GOAL_PREFS_KEY = 'ui.edgeGoals';

export const DEFAULT_GOAL_PREFS: GoalPrefs = {
  open: false,
  goals: [{ kind: 'profitTarget', value: null, strict: false }],
};

export function isGoalPrefs(value: unknown): value is GoalPrefs {
  // A kind that occurs twice or a negative value refuses the whole record.
  return isRecord(value) && typeof value.open === 'boolean' && isGoalList(value.goals);
}

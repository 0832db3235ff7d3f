import { keepsStrictGoals } from './compareCandidates';
import { GOAL_INFO, LOSS_GOALS } from './edgeGoals';
import type { GoalCandidate } from './ruleTrials';

/** What keeps the risk down. */
export type Restraint = {
  /** Passing is a firm's evaluation, which can cost no more than its fee: a missed chance still counts by its size. */
  hasEvaluation: boolean;
  /** Risk beyond it is only for a goal that needs it. */
  freeRisk: number;
};

/** Profit alone asks for the highest risk: it may where a goal holds the losses, and no target is out of reach. */
export function restraintOf(
  candidates: readonly GoalCandidate[],
  usualRisk: number,
  hasEvaluation: boolean,
): Restraint {
  const checks = candidates[0]?.checks ?? [];
  const holdsLosses = checks.some(({ goal, status }) => status !== 'unmeasured' && LOSS_GOALS.includes(goal.kind));
  const allowed = candidates.filter(keepsStrictGoals);
  const isOutOfReach = checks.some(
    ({ goal }, place) =>
      GOAL_INFO[goal.kind].sense === 'target' && allowed.every((other) => other.checks[place]?.status === 'missed'),
  );
  return { hasEvaluation, freeRisk: holdsLosses && !isOutOfReach ? Number.POSITIVE_INFINITY : usualRisk };
}

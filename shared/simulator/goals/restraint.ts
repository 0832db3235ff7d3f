import { GOAL_INFO, LOSS_GOALS } from './edgeGoals';
import type { GoalCandidate } from './ruleTrials';

/** What keeps the risk down. */
export type Restraint = {
  /** A goal holds the losses. Without one, a chance of passing is only a chance of profit. */
  holdsLosses: boolean;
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
  const holdsLosses = checks.some(
    ({ goal, status }) =>
      status !== 'unmeasured' && (LOSS_GOALS.includes(goal.kind) || (goal.kind === 'passProbability' && hasEvaluation)),
  );
  const isOutOfReach = checks.some(
    ({ goal }, place) =>
      GOAL_INFO[goal.kind].sense === 'target' && candidates.every((other) => other.checks[place]?.status === 'missed'),
  );
  return { holdsLosses, freeRisk: holdsLosses && !isOutOfReach ? Number.POSITIVE_INFINITY : usualRisk };
}

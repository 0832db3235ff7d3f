import { holdsLosses } from './checkGoals';
import { keepsStrictGoals } from './compareCandidates';
import { GOAL_INFO } from './edgeGoals';
import type { GoalCandidate } from './ruleTrials';

/**
 * How much may be risked a trade without a goal that needs it. Profit alone asks for the highest risk, and gets it only
 * where a goal holds the losses and no target is out of reach.
 */
export function riskAllowance(candidates: readonly GoalCandidate[], usualRisk: number): number {
  const checks = candidates[0]?.checks ?? [];
  const allowed = candidates.filter(keepsStrictGoals);
  const isOutOfReach = checks.some(
    ({ goal }, place) =>
      GOAL_INFO[goal.kind].sense === 'target' && allowed.every((other) => other.checks[place]?.status === 'missed'),
  );
  return holdsLosses(checks) && !isOutOfReach ? Number.POSITIVE_INFINITY : usualRisk;
}

import type { GoalCheck } from './checkGoals';
import { type EdgeGoal, LOSS_GOALS } from './edgeGoals';
import type { GoalCandidate } from './ruleTrials';
import { rulesInForce } from './underDayRules';

const STANDING: Record<GoalCheck['status'], number> = { met: 0, objective: 0, unmeasured: 1, missed: 2 };
const NOISE = 1e-9;

/**
 * The better rule set first: strict goals, each as near as can be, then goal by goal, then what asks the least. Risk
 * beyond the allowance is only for a goal that needs it.
 */
export function compareCandidates(a: GoalCandidate, b: GoalCandidate, allowance: number): number {
  const extraRisk = ({ variation }: GoalCandidate) => Math.max(0, variation.risk - allowance);
  const riskDifference = extraRisk(a) - extraRisk(b);
  const compareChecks = (check: GoalCheck, other: GoalCheck) => {
    const standing = STANDING[check.status] - STANDING[other.status];
    if (standing !== 0 || check.status !== 'missed' || !countsHowFar(check.goal)) return standing;
    // The highest risk nearly always comes nearest to passing, but only by a point or two.
    return riskDifference || unlessNoise(missOf(check), missOf(other));
  };
  return (
    strictTier(a) - strictTier(b) ||
    firstDifference(a, b, (check, other) => (check.goal.strict ? compareChecks(check, other) : 0)) ||
    firstDifference(a, b, compareChecks) ||
    riskDifference ||
    firstDifference(a, b, compareObjectives) ||
    byLuck(a, b) ||
    unlessNoise(profitOf(b), profitOf(a)) ||
    rulesInForce(a.variation.rules) - rulesInForce(b.variation.rules) ||
    a.variation.risk - b.variation.risk
  );
}

/** Those that may have paid by chance last. */
export function byLuck(a: GoalCandidate, b: GoalCandidate): number {
  return Number(a.isLucky) - Number(b.isLucky);
}

/** A strict goal that can't be measured isn't missed. */
export function keepsStrictGoals(candidate: GoalCandidate): boolean {
  return strictTier(candidate) < STANDING.missed;
}

function strictTier({ checks }: GoalCandidate): number {
  return Math.max(0, ...checks.filter(({ goal }) => goal.strict).map(({ status }) => STANDING[status]));
}

/** Whether it counts by how much the goal is missed. The nearest to a profit would always be the highest risk. */
function countsHowFar({ kind, strict }: EdgeGoal): boolean {
  return kind === 'passProbability' || LOSS_GOALS.includes(kind) || (strict && kind !== 'profitTarget');
}

function missOf({ goal, achieved = 0 }: GoalCheck): number {
  return Math.abs(achieved - (goal.value ?? 0));
}

function firstDifference(
  a: GoalCandidate,
  b: GoalCandidate,
  compare: (check: GoalCheck, other: GoalCheck) => number,
): number {
  for (const [place, check] of a.checks.entries()) {
    const other = b.checks[place];
    const difference = other ? compare(check, other) : 0;
    if (difference !== 0) return difference;
  }
  return 0;
}

function compareObjectives(check: GoalCheck, other: GoalCheck): number {
  if (check.status !== 'objective' || other.status !== 'objective') return 0;
  return unlessNoise(check.achieved ?? 0, other.achieved ?? 0);
}

function unlessNoise(a: number, b: number): number {
  return Math.abs(a - b) > NOISE ? a - b : 0;
}

function profitOf({ metrics }: GoalCandidate): number {
  return metrics.profitTarget ?? Number.MIN_SAFE_INTEGER;
}

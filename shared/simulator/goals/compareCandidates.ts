import type { GoalCheck } from './checkGoals';
import type { GoalMetrics } from './measure';
import type { RuleVariation } from './variationsAround';

export type GoalCandidate = {
  variation: RuleVariation;
  metrics: GoalMetrics;
  /** One for each goal, in their order. */
  checks: GoalCheck[];
};

const STANDING: Record<GoalCheck['status'], number> = { met: 0, objective: 0, unmeasured: 1, missed: 2 };
const NOISE = 1e-9;

/** The better rule set first: strict goals, each as near as can be, then goal by goal, then what costs and asks the least. */
export function compareCandidates(a: GoalCandidate, b: GoalCandidate): number {
  return (
    strictTier(a) - strictTier(b) ||
    firstDifference(a, b, (check, other) => unlessNoise(strictMiss(check), strictMiss(other))) ||
    firstDifference(a, b, (check, other) => STANDING[check.status] - STANDING[other.status]) ||
    firstDifference(a, b, compareObjectives) ||
    unlessNoise(profitOf(b), profitOf(a)) ||
    rulesInForce(a) - rulesInForce(b) ||
    a.variation.risk - b.variation.risk
  );
}

function strictTier({ checks }: GoalCandidate): number {
  return Math.max(0, ...checks.filter(({ goal }) => goal.strict).map(({ status }) => STANDING[status]));
}

function strictMiss({ goal, status, achieved = 0 }: GoalCheck): number {
  return goal.strict && status === 'missed' ? Math.abs(achieved - (goal.value ?? 0)) : 0;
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

function rulesInForce({ variation }: GoalCandidate): number {
  return Object.values(variation.rules).filter((limit) => limit !== null).length;
}

import type { GoalCheck } from './checkGoals';
import { LOSS_GOALS } from './edgeGoals';
import type { Restraint } from './restraint';
import type { GoalCandidate } from './ruleTrials';

const STANDING: Record<GoalCheck['status'], number> = { met: 0, objective: 0, unmeasured: 1, missed: 2 };
const NOISE = 1e-9;

/** The better rule set first: strict goals, each as near as can be, then goal by goal, then what asks the least. */
export function compareCandidates(a: GoalCandidate, b: GoalCandidate, restraint: Restraint): number {
  const { hasEvaluation, freeRisk } = restraint;
  const extraRisk = ({ variation }: GoalCandidate) => Math.max(0, variation.risk - freeRisk);
  const compareRisks = extraRisk(a) - extraRisk(b);
  const compareChecks = (check: GoalCheck, other: GoalCheck) =>
    STANDING[check.status] - STANDING[other.status] ||
    // The highest risk nearly always comes nearest to passing, but only by a point or two.
    (hasEvaluation && check.goal.kind === 'passProbability' && check.status === 'missed' ? compareRisks : 0) ||
    unlessNoise(missOf(check, hasEvaluation), missOf(other, hasEvaluation));
  return (
    strictTier(a) - strictTier(b) ||
    firstDifference(a, b, (check, other) => (check.goal.strict ? compareChecks(check, other) : 0)) ||
    firstDifference(a, b, compareChecks) ||
    compareRisks ||
    firstDifference(a, b, compareObjectives) ||
    unlessNoise(profitOf(b), profitOf(a)) ||
    rulesInForce(a) - rulesInForce(b) ||
    a.variation.risk - b.variation.risk
  );
}

/** A strict goal that can't be measured isn't missed. */
export function keepsStrictGoals(candidate: GoalCandidate): boolean {
  return strictTier(candidate) < STANDING.missed;
}

function strictTier({ checks }: GoalCandidate): number {
  return Math.max(0, ...checks.filter(({ goal }) => goal.strict).map(({ status }) => STANDING[status]));
}

/** How far the goal is missed, where that counts. The nearest to a profit would always be the highest risk. */
function missOf({ goal, status, achieved = 0 }: GoalCheck, hasEvaluation: boolean): number {
  const { kind, strict, value } = goal;
  const counts =
    kind === 'passProbability' ? hasEvaluation : LOSS_GOALS.includes(kind) || (strict && kind !== 'profitTarget');
  return counts && status === 'missed' ? Math.abs(achieved - (value ?? 0)) : 0;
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

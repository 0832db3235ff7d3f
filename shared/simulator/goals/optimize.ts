import type { GoalCheck } from './checkGoals';
import { byLuck, compareCandidates, keepsStrictGoals } from './compareCandidates';
import { type EdgeGoal, GOAL_INFO } from './edgeGoals';
import type { GoalCandidate } from './ruleTrials';

/** How other rules do on a goal that the best ones miss, and the goals that they would give up. */
type GoalTradeOff = GoalCheck & { candidate: GoalCandidate; gives: GoalCheck[] };

export type GoalOptimization = {
  best: GoalCandidate;
  /** The best rules miss a strict goal. */
  infeasible: boolean;
  /** Strict goals that couldn't be measured. */
  unverified: EdgeGoal[];
  /** What meeting a missed goal would take; where no rules reach a target, those nearest to it. */
  tradeOffs: GoalTradeOff[];
  tried: number;
};

/** Picks the best rule set; null without any. What is shown has been measured again in more runs, and held there. */
export function optimize(
  candidates: readonly GoalCandidate[],
  riskAllowance: number,
  measureAgain: (candidate: GoalCandidate) => GoalCandidate,
): GoalOptimization | null {
  const sorted = candidates.toSorted((a, b) => compareCandidates(a, b, riskAllowance));
  const [first] = sorted;
  if (!first) return null;

  const measured = new Map<GoalCandidate, GoalCandidate>();
  const again = (candidate: GoalCandidate) => {
    const surer = measured.get(candidate) ?? measureAgain(candidate);
    measured.set(candidate, surer);
    return surer;
  };
  // Of many rule sets, a few runs favour some that meet a goal only there.
  const stillHolds = (candidate: GoalCandidate) =>
    candidate.checks.every(({ status }, place) => status !== 'met' || again(candidate).checks[place]?.status === 'met');
  const best = again(sorted.find(stillHolds) ?? first);
  const infeasible = !keepsStrictGoals(best);
  const nearest = (place: number) => {
    const achieved = ({ checks }: GoalCandidate) => checks[place]?.achieved ?? Number.NEGATIVE_INFINITY;
    const allowed = sorted.filter((candidate) => infeasible || keepsStrictGoals(candidate));
    const found = again(allowed.toSorted((a, b) => byLuck(a, b) || achieved(b) - achieved(a))[0] ?? first);
    return achieved(found) > achieved(best) ? found : undefined;
  };
  const tradeOff = ({ goal, status }: GoalCheck, place: number): GoalTradeOff[] => {
    if (status !== 'missed') return [];
    const isMet = ({ checks }: GoalCandidate) => checks[place]?.status === 'met';
    const found = sorted.find((other) => isMet(other) && isMet(again(other)));
    const isTarget = GOAL_INFO[goal.kind].sense === 'target';
    const candidate = found ? again(found) : isTarget ? nearest(place) : undefined;
    const check = candidate?.checks[place];
    return candidate && check ? [{ ...check, candidate, gives: givenUp(candidate, best) }] : [];
  };
  return {
    best,
    infeasible,
    unverified: best.checks
      .filter(({ goal, status }) => goal.strict && status === 'unmeasured')
      .map(({ goal }) => goal),
    tradeOffs: best.checks.flatMap(tradeOff),
    tried: candidates.length,
  };
}

function givenUp(candidate: GoalCandidate, best: GoalCandidate): GoalCheck[] {
  return candidate.checks.filter(({ status }, place) => status === 'missed' && best.checks[place]?.status === 'met');
}

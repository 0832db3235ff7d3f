import type { Exits } from '../../edge/simulation/exits';
import type { SimDays } from '../days/simDays';
import { checkGoals, type GoalCheck } from './checkGoals';
import { compareCandidates, type GoalCandidate } from './compareCandidates';
import type { EdgeGoal } from './edgeGoals';
import { drawRuns, type GoalRunOptions, measure } from './measure';
import { underDayRules } from './underDayRules';
import type { RuleVariation } from './variationsAround';

/** What meeting a goal that the best rules miss would take, and the goals that it would give up. */
type GoalTradeOff = { goal: EdgeGoal; candidate: GoalCandidate; gives: GoalCheck[] };

export type GoalOptimization = {
  best: GoalCandidate;
  /** The best rules miss a strict goal. */
  infeasible: boolean;
  /** Strict goals that couldn't be measured. */
  unverified: EdgeGoal[];
  tradeOffs: GoalTradeOff[];
  tried: number;
};

/** Tries every rule set; null when none has a day to replay. `daysAt` sizes the days to a risk per trade. */
export function optimize(
  goals: readonly EdgeGoal[],
  variations: readonly RuleVariation[],
  daysAt: (risk: number) => SimDays & Exits,
  options: GoalRunOptions,
): GoalOptimization | null {
  const pools = new Map<number, SimDays & Exits>();
  const draws = new Map<number, Uint32Array>();
  const candidates: GoalCandidate[] = [];
  for (const variation of variations) {
    const pool = pools.get(variation.risk) ?? daysAt(variation.risk);
    pools.set(variation.risk, pool);
    const count = pool.ends.length;
    if (count === 0) continue;
    const drawn = draws.get(count) ?? drawRuns(count, options);
    draws.set(count, drawn);
    const metrics = measure(underDayRules(pool, variation.rules), goals, options, drawn);
    candidates.push({ variation, metrics, checks: checkGoals(goals, metrics) });
  }
  candidates.sort(compareCandidates);
  const best = candidates[0];
  if (!best) return null;

  const strict = best.checks.filter(({ goal }) => goal.strict);
  return {
    best,
    infeasible: strict.some(({ status }) => status === 'missed'),
    unverified: strict.filter(({ status }) => status === 'unmeasured').map(({ goal }) => goal),
    tradeOffs: best.checks.flatMap(({ status }, place) =>
      status === 'missed' ? tradeOff(candidates, best, place) : [],
    ),
    tried: candidates.length,
  };
}

function tradeOff(candidates: readonly GoalCandidate[], best: GoalCandidate, place: number): GoalTradeOff[] {
  const candidate = candidates.find(({ checks }) => checks[place]?.status === 'met');
  const goal = best.checks[place]?.goal;
  if (!candidate || !goal) return [];
  const gives = candidate.checks.filter(
    (check, other) => check.status === 'missed' && best.checks[other]?.status === 'met',
  );
  return [{ goal, candidate, gives }];
}

import type { Exits } from '../../edge/simulation/exits';
import type { SimDays } from '../days/simDays';
import { checkGoals, type GoalCheck } from './checkGoals';
import type { EdgeGoal } from './edgeGoals';
import { drawRuns, type GoalMetrics, type GoalRunOptions, measure } from './measure';
import { underDayRules } from './underDayRules';
import type { RuleVariation } from './variationsAround';

export type GoalCandidate = {
  variation: RuleVariation;
  metrics: GoalMetrics;
  /** One for each goal, in their order. */
  checks: GoalCheck[];
};

/**
 * Holds rule sets against the goals in a number of runs; what they share is made once. `daysAt` sizes the days to a risk
 * per trade, equally many for each.
 */
export function ruleTrials(
  goals: readonly EdgeGoal[],
  daysAt: (risk: number) => SimDays & Exits,
  options: Omit<GoalRunOptions, 'runs'>,
): (variation: RuleVariation, runs: number) => GoalCandidate {
  const pools = new Map<number, SimDays & Exits>();
  const draws = new Map<number, Uint32Array>();
  return (variation, runs) => {
    const { risk, rules } = variation;
    const pool = pools.get(risk) ?? daysAt(risk);
    pools.set(risk, pool);
    const drawn = draws.get(runs) ?? drawRuns(pool.ends.length, { ...options, runs });
    draws.set(runs, drawn);
    const metrics = measure(underDayRules(pool, rules), goals, { ...options, runs }, drawn);
    return { variation, metrics, checks: checkGoals(goals, metrics) };
  };
}

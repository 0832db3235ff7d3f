import type { Exits } from '../../edge/simulation/exits';
import { likelyLost } from '../../edge/sureness';
import type { SimDays } from '../days/simDays';
import { checkGoals, type GoalCheck, holdsLosses } from './checkGoals';
import type { EdgeGoal } from './edgeGoals';
import { drawRuns, type GoalMetrics, type GoalRunOptions, measure } from './measure';
import { leftOut, rulesInForce, underDayRules } from './underDayRules';
import type { RuleVariation } from './variationsAround';

export type GoalCandidate = {
  variation: RuleVariation;
  metrics: GoalMetrics;
  /** One for each goal, in their order. */
  checks: GoalCheck[];
  /** The day rules may have paid by chance: what they leave out didn't clearly lose, and no goal holds the losses. */
  isLucky: boolean;
};

/** Fewer trades that were left out tell nothing. */
const MIN_LEFT_OUT = 10;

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
  const proofs = new Map<string, boolean>();
  const leavesOutLosses = ({ risk, rules }: RuleVariation, pool: SimDays, kept: SimDays) => {
    // Limits of equally many risks leave out the same trades at any risk.
    const inRisks = [rules.lossLimit, rules.profitStop].map((limit) => limit && (limit / risk).toFixed(1));
    const key = [rules.maxTrades, ...inRisks].join(' ');
    const isProven = proofs.get(key) ?? likelyLost(leftOut(pool, kept), MIN_LEFT_OUT);
    proofs.set(key, isProven);
    return isProven;
  };
  return (variation, runs) => {
    const { risk, rules } = variation;
    const pool = pools.get(risk) ?? daysAt(risk);
    pools.set(risk, pool);
    const drawn = draws.get(runs) ?? drawRuns(pool.ends.length, { ...options, runs });
    draws.set(runs, drawn);
    const kept = underDayRules(pool, rules);
    const metrics = measure(kept, goals, { ...options, runs }, drawn);
    const checks = checkGoals(goals, metrics);
    const needsProof = rulesInForce(rules) > 0 && !holdsLosses(checks);
    return { variation, metrics, checks, isLucky: needsProof && !leavesOutLosses(variation, pool, kept) };
  };
}

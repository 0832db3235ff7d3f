import { simDaysFrom } from '../days/simDaysFrom';
import { sizableExits, type TradedDays } from '../days/tradedDays';
import { daysToPass, type EdgeGoal, goalValue } from './edgeGoals';
import type { GoalRunOptions } from './measure';
import { type GoalOptimization, optimize } from './optimize';
import { riskAllowance } from './riskAllowance';
import { ruleTrials } from './ruleTrials';
import { variationsAround } from './variationsAround';

export const GOAL_RUNS = 200;
/** For the rules that are shown: of many, the luckiest in a few runs come first. */
export const SHOWN_RUNS = 2000;
const SEED = 20261012;

/** Ten years; a longer run would only make the search longer. */
export const MAX_GOAL_DAYS = 2520;

/** All that a search needs, to be sent to a worker. */
export type RuleSearch = Pick<GoalRunOptions, 'flatPerTradingDay' | 'evaluation'> & {
  goals: EdgeGoal[];
  traded: TradedDays;
  usualRisk: number;
  /** No contract is small enough for less. */
  leastRisk: number;
};

/** The risk per trade and the day rules that meet the most important goals; null when no trade has a risk. */
export function findRules(search: RuleSearch): GoalOptimization | null {
  const { goals, traded, usualRisk, leastRisk, flatPerTradingDay, evaluation } = search;
  const exits = sizableExits(traded);
  if (exits.ended.length === 0) return null;
  const daysAt = (risk: number) => ({ ...simDaysFrom(traded, { mode: 'scaled', risk }).days, ...exits });
  const trial = ruleTrials(goals, daysAt, {
    seed: SEED,
    horizon: runDays(goalValue(goals, 'maxTradingDays') ?? daysAt(usualRisk).ends.length),
    flatPerTradingDay,
    evaluation: evaluation && { ...evaluation, days: runDays(daysToPass(goals, evaluation.days)) },
  });
  const candidates = variationsAround(usualRisk, leastRisk).map((variation) => trial(variation, GOAL_RUNS));
  return optimize(candidates, riskAllowance(candidates, usualRisk), ({ variation }) => trial(variation, SHOWN_RUNS));
}

function runDays(days: number): number {
  return Math.min(MAX_GOAL_DAYS, Math.max(1, Math.round(days)));
}

import { keptExits, markedPlaces } from '../../edge/simulation/exits';
import { simDaysFrom } from '../days/simDaysFrom';
import type { TradedDays } from '../days/tradedDays';
import { type EdgeGoal, goalValue } from './edgeGoals';
import type { GoalRunOptions } from './measure';
import { type GoalOptimization, optimize } from './optimize';
import { variationsAround } from './variationsAround';

export const GOAL_RUNS = 200;
const SEED = 20261012;

/** Ten years; a longer run would only make the search longer. */
export const MAX_GOAL_DAYS = 2520;

/** All that a search needs, to be sent to a worker. */
export type RuleSearch = Pick<GoalRunOptions, 'flatPerTradingDay' | 'evaluation'> & {
  goals: EdgeGoal[];
  traded: TradedDays;
  usualRisk: number;
};

/** The risk per trade and the day rules that meet the most important goals. */
export function findRules({
  goals,
  traded,
  usualRisk,
  flatPerTradingDay,
  evaluation,
}: RuleSearch): GoalOptimization | null {
  const days = goalValue(goals, 'maxTradingDays') ?? traded.ends.length;
  const horizon = Math.min(MAX_GOAL_DAYS, Math.max(1, Math.round(days)));
  // The others can't be sized to any risk, and are in none of the days.
  const withRisk = Uint8Array.from(traded.risks, (risk) => Number(!Number.isNaN(risk)));
  const exits = keptExits(traded, markedPlaces(withRisk));
  const daysAt = (risk: number) => ({ ...simDaysFrom(traded, { mode: 'scaled', risk }).days, ...exits });
  return optimize(goals, variationsAround(usualRisk), daysAt, {
    runs: GOAL_RUNS,
    seed: SEED,
    horizon,
    flatPerTradingDay,
    evaluation,
  });
}

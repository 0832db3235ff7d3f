import { keptExits, markedPlaces } from '../../edge/simulation/exits';
import type { PropRules } from '../../prop/propRules';
import { simDaysFrom } from '../days/simDaysFrom';
import type { TradedDays } from '../days/tradedDays';
import { type EdgeGoal, goalValue } from './edgeGoals';
import { type GoalOptimization, optimize } from './optimize';
import { variationsAround } from './variationsAround';

export const GOAL_RUNS = 200;
const SEED = 20261012;

/** Ten years; a longer run would only make the search longer. */
export const MAX_GOAL_DAYS = 2520;

/** All that a search needs, to be sent to a worker. */
export type RuleSearch = {
  goals: EdgeGoal[];
  traded: TradedDays;
  usualRisk: number;
  /** Weekdays without trades for each trading day of the record. */
  flatPerTradingDay: number;
  /** A prop firm's evaluation, and the trading days that it may take. */
  evaluation: { rules: PropRules; days: number } | null;
};

/** The risk per trade and the day rules that meet the most important goals. */
export function findRules(search: RuleSearch): GoalOptimization | null {
  const { goals, traded, usualRisk, flatPerTradingDay, evaluation } = search;
  // The others can't be sized to any risk, and are in none of the days.
  const withRisk = Uint8Array.from(traded.risks, (risk) => Number(!Number.isNaN(risk)));
  const exits = keptExits(traded, markedPlaces(withRisk));
  const daysAt = (risk: number) => ({ ...simDaysFrom(traded, { mode: 'scaled', risk }).days, ...exits });
  return optimize(goals, variationsAround(usualRisk), daysAt, {
    runs: GOAL_RUNS,
    seed: SEED,
    horizon: horizonOf(search),
    flatPerTradingDay,
    evaluation: evaluation?.rules ?? null,
  });
}

function horizonOf({ goals, traded, evaluation }: RuleSearch): number {
  const wanted = goalValue(goals, 'maxTradingDays');
  const days = evaluation ? Math.min(evaluation.days, wanted ?? evaluation.days) : (wanted ?? traded.ends.length);
  return Math.min(MAX_GOAL_DAYS, Math.max(1, Math.round(days)));
}

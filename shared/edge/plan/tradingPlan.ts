import { netPnl, type RMode, rValue } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import type { Dimension } from '../dimension';
import { applyGroupRules, type GroupRules } from '../groupRules';
import { type PartialExit, withPartial } from '../simulation/partialExit';
import type { SimParams } from '../simulation/runRules';
import { type SimRun, simulate } from '../simulation/simulate';
import type { GroupRef } from './choices';

/** The rules of a plan but for its groups. */
export type PlanRules = {
  /** Share of the balance risked on each trade; 0 for sizes as traded. */
  riskShare: number;
  maxTradesPerDay: number | null;
  dailyLossLimitR: number | null;
  dailyProfitTargetR: number | null;
  partial: PartialExit | null;
};

/** What the simulator takes over from the Insights page. */
export type TradingPlan = PlanRules & {
  /** Only trades of these groups are taken. */
  keep: GroupRules;
  skip: GroupRules;
};

export const NO_RULES: PlanRules = {
  riskShare: 0,
  maxTradesPerDay: null,
  dailyLossLimitR: null,
  dailyProfitTargetR: null,
  partial: null,
};

export const NO_PLAN: TradingPlan = { ...NO_RULES, keep: {}, skip: {} };

export function rulesOf(groups: readonly GroupRef[]): GroupRules {
  const rules = new Map<string, string[]>();
  for (const { dimension, key } of groups) rules.set(dimension, [...(rules.get(dimension) ?? []), key]);
  return Object.fromEntries(rules);
}

export function simParamsOf(rules: PlanRules, startBalance: number): SimParams {
  const { riskShare, maxTradesPerDay, dailyLossLimitR, dailyProfitTargetR } = rules;
  return {
    startBalance,
    sizing: riskShare > 0 ? { mode: 'percent', share: riskShare } : { mode: 'actual' },
    maxTradesPerDay,
    dailyLossLimit: null,
    dailyProfitTarget: null,
    dailyLossLimitR,
    dailyProfitTargetR,
  };
}

/** What the trades would have made under the plan; under `NO_PLAN` it is what they made. */
export function runPlan(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  plan: TradingPlan,
  balance: number,
  rMode: RMode,
): SimRun {
  const kept = applyGroupRules(trades, dimensions, plan.keep, plan.skip);
  const { resultOf, rOf } = outcomesUnder(plan.partial, rMode);
  return simulate(kept, simParamsOf(plan, balance), resultOf, rOf);
}

/** Each trade's result in money and in R, with the partial exit if there is one. */
export function outcomesUnder(partial: PartialExit | null, rMode: RMode) {
  return {
    resultOf: (trade: StoredTrade) => (partial ? withPartial(trade, partial, rMode).net : netPnl(trade)),
    rOf: (trade: StoredTrade) => (partial ? withPartial(trade, partial, rMode).r : rValue(trade, rMode)),
  };
}

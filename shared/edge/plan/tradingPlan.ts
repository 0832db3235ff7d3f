import type { ValueFunction } from '../../stats/valueFunction';
import { netPnl, type RMode } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { addToGroup } from '../../values/groupBy';
import { countedRisks } from '../countedRisks';
import type { GroupRules } from '../groupRules';
import { type PartialExit, withPartial } from '../simulation/partialExit';
import { onlyKept, type SimParams } from '../simulation/runRules';
import { inEntryOrder, type OrderedTrades, type RFunction, type SimRun, simulateOrdered } from '../simulation/simulate';
import type { GroupRef } from './choices';
import { DEFAULT_PREFS } from './insightsPrefs';
import { neededWithRisk } from './riskLacking';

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
  for (const { dimension, key } of groups) addToGroup(rules, dimension, key);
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

/** What the kept trades would have made under a plan's rules; under `NO_RULES` it is what they made. */
export function runPlan(
  { ordered, input }: OrderedTrades,
  isKept: (trade: StoredTrade) => boolean,
  rules: PlanRules,
  balance: number,
): SimRun {
  const kept = Uint8Array.from(ordered, (trade) => Number(isKept(trade)));
  const trades = { ordered: ordered.filter((_, place) => kept[place] === 1), input: onlyKept(input, kept) };
  return simulateOrdered(trades, simParamsOf(rules, balance));
}

/** The trades with the results that a plan's partial exit, if it has one, would have given them. */
export function planTrades(trades: readonly StoredTrade[], partial: PartialExit | null, rMode: RMode): OrderedTrades {
  const { resultOf, rOf } = outcomesUnder(trades, partial, rMode);
  return inEntryOrder(trades, resultOf, rOf);
}

export type Outcomes = { resultOf: ValueFunction; rOf: RFunction };

// Both pages count a day alike, from however many trades on Insights ranks a group.
const NEEDED = neededWithRisk(DEFAULT_PREFS.minTrades);

/**
 * Each trade's result in money, and in R for a day's limits, with the partial exit if there is one. Trades without a risk
 * count, too, by all the trades given.
 */
export function outcomesUnder(trades: readonly StoredTrade[], partial: PartialExit | null, rMode: RMode): Outcomes {
  const { riskOf } = countedRisks(trades, NEEDED);
  return {
    resultOf: (trade) => (partial ? withPartial(trade, partial, rMode).net : netPnl(trade)),
    rOf: (trade) => withPartial(trade, partial, rMode, riskOf(trade)).r,
  };
}

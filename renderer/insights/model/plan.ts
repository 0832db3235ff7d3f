import type { Dimension } from '../../../shared/edge/dimension';
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { groupRuleReasons } from '../../../shared/edge/groupRules';
import { chosenGroups } from '../../../shared/edge/plan/chosenGroups';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { keptTest } from '../../../shared/edge/plan/keptTest';
import { sureLimit } from '../../../shared/edge/plan/offers';
import { leavesOut, markGroups, type PlanGroups, type PlanQuestion } from '../../../shared/edge/plan/planQuestion';
import { joinSearch, type PlanSearch, splitSearch } from '../../../shared/edge/plan/searchPlan';
import { suggestedGroups, sureGroups } from '../../../shared/edge/plan/suggestedGroups';
import {
  NO_PLAN,
  NO_RULES,
  type PlanRules,
  rulesOf,
  runPlan,
  type TradingPlan,
} from '../../../shared/edge/plan/tradingPlan';
import { type PlanGains, planGains } from '../../../shared/edge/simulation/planGains';
import type { OrderedTrades, SimRun } from '../../../shared/edge/simulation/simulate';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { InParts, ResultOf } from '../../../shared/values/inParts';
import { keepLast } from '../../kit/background/keepLast';
import { workerTask } from '../../kit/background/useWorker';
import type { groupingOf, groupsOf, Likely } from './edgeGroups';
import type { TimingFigures } from './timingFigures';

export const PLAN_SEARCH = workerTask<PlanQuestion, PlanSearch>(
  () => new Worker(new URL('./planSearch.worker.ts', import.meta.url), { type: 'module' }),
  { tradesOf: ({ trades }) => trades.days.length, split: splitSearch, join: joinSearch },
);

/** A plan that beat how the trader traded, run in full. */
export type PickedPlan = {
  asTraded: SimRun;
  planned: SimRun;
  gains: PlanGains;
  balance: number;
  /** Why its groups leave trades out. */
  groupReasons: ReadonlyMap<StoredTrade, string>;
};

export type ShownPlan = {
  /** Without rules while none is picked. */
  plan: TradingPlan;
  groups: PlanGroups<EdgeGroup>;
  picked: PickedPlan | null;
  /** What plans could take up besides groups. */
  offers: PlanRules;
  /** While none is picked: plans would beat how the trader traded, but with fewer trades than this. */
  beatenByFewerThan: number | null;
  /** The trades lost money as they were traded. */
  hasLost: boolean;
};

/** The question that the search is asked, and what is needed to read its answer. */
type PlanInputs = {
  question: PlanQuestion;
  trades: OrderedTrades;
  /** The same trades with the partial exit that is offered. */
  partial: OrderedTrades | null;
  dimensions: readonly Dimension[];
  chosen: PlanGroups<EdgeGroup>;
  suggested: PlanGroups<EdgeGroup>;
};

// Apart from the trader's choices, which don't change them.
const sureGroupsOf = keepLast(function* (
  { counted, unit }: ResultOf<typeof groupingOf>,
  { suggestible }: ResultOf<typeof groupsOf>,
  { avoidable }: Likely,
  minTrades: number,
) {
  return yield* sureGroups(suggestible, avoidable, counted, unit.value, minTrades);
});

const sureLimitsOf = keepLast(function* ({ traded, dayValue, frequency, dayRules }: TimingFigures, minTrades: number) {
  yield;
  const maxTradesPerDay = sureLimit('maxTradesPerDay', frequency.pays, traded, dayValue, minTrades);
  yield;
  const dailyLossLimitR = sureLimit('dailyLossLimitR', dayRules.loss.pays, traded, dayValue, minTrades);
  yield;
  const dailyProfitTargetR = sureLimit('dailyProfitTargetR', dayRules.profit.pays, traded, dayValue, minTrades);
  return { maxTradesPerDay, dailyLossLimitR, dailyProfitTargetR };
});

// Apart from what else is asked: it takes longest, and most settings don't change it.
const marksOf = keepLast(function* (
  trades: OrderedTrades,
  grouping: ResultOf<typeof groupingOf>,
  groups: ResultOf<typeof groupsOf>,
  likely: Likely,
  planChoices: InsightsPrefs['planChoices'],
  minTrades: number,
) {
  PLAN_SEARCH.prepare(trades.ordered.length);
  const { counted, dimensions, unit, overall } = grouping;
  const { byDimension, customGroups } = groups;
  const known = [
    ...byDimension.flatMap(({ groups }) => groups),
    ...likely.wins,
    ...likely.losses,
    ...customGroups.map(({ group }) => group),
  ];
  const setting = { value: unit.value, minTrades, usual: overall.winRate ?? 0 };
  const chosen = chosenGroups(planChoices, known, counted, dimensions, setting);
  const sure = yield* sureGroupsOf(grouping, groups, likely, minTrades);
  const isKept = keptTest(dimensions, chosen, byDimension, setting.usual);
  const suggested = yield* suggestedGroups(sure, planChoices, dimensions, counted, isKept, unit.value, minTrades);
  return { chosen, suggested, marks: yield* markGroups(trades.ordered, dimensions, chosen, suggested) };
});

export const planInputsOf = keepLast(function* (
  timing: TimingFigures,
  grouping: ResultOf<typeof groupingOf>,
  groups: ResultOf<typeof groupsOf>,
  likely: Likely,
  planChoices: InsightsPrefs['planChoices'],
  minTrades: number,
  balance: number,
  riskShare: number,
): InParts<PlanInputs> {
  const { traded, partials } = timing;
  const { marks, chosen, suggested } = yield* marksOf(traded, grouping, groups, likely, planChoices, minTrades);
  const { offered, withPartial } = partials;
  const offers = {
    riskShare,
    ...(yield* sureLimitsOf(timing, minTrades)),
    partial: offered && { share: offered.share, atR: offered.atR },
  };
  return {
    question: { balance, minTrades, offers, trades: traded.input, partial: withPartial?.input ?? null, ...marks },
    trades: traded,
    partial: withPartial,
    dimensions: grouping.dimensions,
    chosen,
    suggested,
  };
});

/** How the trader traded, which plans are held against. */
export const asTradedOf = keepLast(function* (trades: OrderedTrades, balance: number) {
  yield;
  return runPlan(trades, () => true, NO_RULES, balance);
});

/** The plan that the search found, in full. */
export const shownPlanOf = keepLast(function* (
  inputs: PlanInputs,
  asTraded: SimRun,
  answer: PlanSearch,
): InParts<ShownPlan> {
  const { question, trades, partial, dimensions, chosen, suggested } = inputs;
  const { balance, minTrades, offers } = question;
  const found = answer.plan;
  const hasLost = asTraded.net < 0;
  if (!found) {
    const beatenByFewerThan = answer.isBeatenByFew ? minTrades : null;
    return { plan: NO_PLAN, groups: chosen, picked: null, offers, beatenByFewerThan, hasLost };
  }
  const groups = {
    focus: [...chosen.focus, ...suggested.focus.slice(0, found.focus)],
    avoid: [
      ...chosen.avoid,
      ...suggested.avoid.slice(0, found.avoid).filter((_, place) => leavesOut(question, found.focus, place)),
    ],
  };
  const { rules } = found;
  const [keep, skip] = [rulesOf(groups.focus), rulesOf(groups.avoid)];
  yield;
  const groupReasons = groupRuleReasons(trades.ordered, dimensions, keep, skip);
  yield;
  const underRules = (rules.partial && partial) || trades;
  const planned = runPlan(underRules, (trade) => !groupReasons.has(trade), rules, balance);
  const gains = planGains(asTraded, planned);
  const picked = { asTraded, planned, gains, balance, groupReasons };
  return { plan: { ...rules, keep, skip }, groups, picked, offers, beatenByFewerThan: null, hasLost };
});

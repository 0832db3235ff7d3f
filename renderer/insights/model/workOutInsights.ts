import type { Account } from '../../../shared/accounts/accounts';
import { inPresentSize } from '../../../shared/edge/plan/inPresentSize';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { DEFAULT_BALANCE, dailyLimit, type RiskLimit, riskLimit } from '../../../shared/edge/plan/riskLimit';
import { risksTooMuch } from '../../../shared/edge/plan/risksTooMuch';
import { roundShare } from '../../../shared/edge/sizing';
import type { SessionTime } from '../../../shared/time/sessionTimes';
import { hasOwnRisk } from '../../../shared/trades/risk';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import { leastRisk } from '../../../shared/trades/usualRisk';
import type { InParts, ResultOf } from '../../../shared/values/inParts';
import { roundCents } from '../../../shared/values/money';
import type { PageResultUnit } from '../../journal/resultUnit';
import { inTurns } from '../../kit/background/inTurns';
import { keepLast } from '../../kit/background/keepLast';
import { answerOf, type WorkerTask } from '../../kit/background/useWorker';
import {
  COMBO_SEARCH,
  combinedOf,
  comboQuestion,
  groupingOf,
  groupsOf,
  type Likely,
  likelyOf,
  rankedOf,
  wonOnlyOf,
} from './edgeGroups';
import { type Funds, fundsOf } from './funds';
import { asTradedOf, PLAN_SEARCH, planInputsOf, type ShownPlan, shownPlanOf } from './plan';
import { SIZING_RUNS, type SizingState, sizingQuestion, strictestSizing } from './sizing';
import { DAY_RULES, type TimingFigures, timingOf, tradedOf } from './timingFigures';

/** All that the page's figures come from. */
export type InsightsInputs = {
  trades: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
  accounts: readonly Account[];
  /** By which they were chosen, for the page to tell whether they still are. */
  filter: TradeFilter;
  unit: PageResultUnit;
  tagGroups: readonly TagGroup[];
  sessions: readonly SessionTime[];
  prefs: InsightsPrefs;
};

/** Every figure that more than one section of the page uses, all from the same inputs. */
export type Insights = Pick<InsightsInputs, 'trades' | 'filter' | 'prefs'> &
  ResultOf<typeof groupingOf> &
  ResultOf<typeof groupsOf> & {
    ranked: ResultOf<typeof rankedOf>;
    funds: Funds;
    timing: TimingFigures;
    sizing: SizingState;
    limit: RiskLimit;
    /** What the smallest contract risks at the usual stop, if that is known. */
    leastRisk: number | null;
    /** To go on as before is no advice then. */
    isRiskHigh: boolean;
    likely: Likely;
    shown: ShownPlan;
    /** There would be a plan, but for the groups that the trader set. */
    isHeldBack: boolean;
  };

const NO_CHOICES: InsightsPrefs['planChoices'] = [];

const leastRiskOf = keepLast(function* (trades: readonly StoredTrade[]) {
  yield;
  return leastRisk(trades.filter(hasOwnRisk));
});

/**
 * Works the page's figures out between clicks and keys, and what is searched for beside the page. Each step remembers
 * what it came to, so that only what has other inputs than the last time takes long.
 */
export async function workOutInsights(inputs: InsightsInputs, signal: AbortSignal): Promise<Insights> {
  const { trades, allTrades, accounts, filter, unit, tagGroups, sessions, prefs } = inputs;
  const { minTrades, horizon, confidence, partialShare, planChoices, customCombos } = prefs;
  const work = <Result>(parts: InParts<Result>) => inTurns(parts, signal);
  const ask = <Question extends object, Answer>(task: WorkerTask<Question, Answer>, question: Question) =>
    answerOf(task, question, signal);

  // What others work on beside the page comes first.
  const ruled = ask(DAY_RULES, (await work(tradedOf(trades, unit.rMode))).input);
  const asked = await work(sizingQuestion(trades, horizon, minTrades));
  const sized = asked.question && ask(SIZING_RUNS, asked.question);
  const grouping = await work(groupingOf(trades, unit, tagGroups, sessions));
  const isWonOnly = await work(wonOnlyOf(tagGroups, allTrades));
  const combined = await work(combinedOf(grouping, isWonOnly));
  const searched = ask(COMBO_SEARCH, await work(comboQuestion(combined, minTrades)));

  const groups = await work(groupsOf(grouping, tagGroups, minTrades, customCombos));
  const ranked = await work(rankedOf(groups.byDimension, grouping.counted, isWonOnly));
  const timing = await work(timingOf(trades, unit, await ruled, partialShare, minTrades));
  const funds = await work(fundsOf(accounts, filter.accounts, trades, allTrades));
  const { balance, room } = funds;
  const limits = [riskLimit(prefs, balance, room), ...(room?.inDay ? [dailyLimit(room.inDay, balance)] : [])];
  const limitsShown = asked.servesDefault ? limits.map((limit) => inPresentSize(limit, asked.averageRisk)) : limits;
  const { limit, sizing } = strictestSizing(asked, await sized, limitsShown, confidence);
  const likely = await work(likelyOf(await searched, grouping, minTrades));
  const start = funds.start ?? DEFAULT_BALANCE;
  const suggested = (sizing.sizing?.suggested ?? 0) * limit.balance;
  const least = await work(leastRiskOf(trades));
  const haveOwnRisk = !sizing.servesDefault && sizing.measured === trades.length;
  // Elsewhere a plan would win by the trades that it leaves out, or by sizes that no contract has.
  const canBeTried =
    funds.start !== null && haveOwnRisk && least !== null && roundCents(suggested) >= roundCents(least);
  const riskShare = canBeTried ? roundShare(suggested / start) : 0;
  const inputsUnder = (choices: typeof planChoices) =>
    work(planInputsOf(timing, grouping, groups, likely, choices, minTrades, start, riskShare));
  const planInputs = await inputsUnder(planChoices);
  const planned = ask(PLAN_SEARCH, planInputs.question);

  const asTraded = await work(asTradedOf(timing.traded, start));
  const answer = await planned;
  const mayBeHeldBack = !answer.plan && planChoices.length > 0;
  const free = mayBeHeldBack ? await ask(PLAN_SEARCH, (await inputsUnder(NO_CHOICES)).question) : null;
  const isHeldBack = Boolean(free?.plan);
  const shown = await work(shownPlanOf(planInputs, asTraded, answer));
  const isRiskHigh = risksTooMuch(sizing.sizing, limit, sizing.averageRisk);
  const figures = { ranked, funds, timing, sizing, limit, leastRisk: least, isRiskHigh, likely, shown, isHeldBack };
  return { trades, filter, prefs, ...grouping, ...groups, ...figures };
}

/*
 * Runs the calculations behind Insights on 50,000 made trades, directly and without a page. The
 * steps build on each other: the dimensions lead to the table, which both the group figures and
 * the search for combinations read; the results of the trades and the marked groups then make up
 * the question for the plan search. Each step is timed by itself, and its result is handed on
 * untimed.
 */
import { comboTable } from '../shared/edge/combos/comboTable';
import { groupsOfTable } from '../shared/edge/combos/groupsOfTable';
import { likelyCombos } from '../shared/edge/combos/likelyCombos';
import { dimensionsOf } from '../shared/edge/dimensionsOf';
import { markGroups, type PlanQuestion } from '../shared/edge/plan/planQuestion';
import { searchPlan } from '../shared/edge/plan/searchPlan';
import { planTrades } from '../shared/edge/plan/tradingPlan';
import { sizingRuns } from '../shared/edge/sizing';
import { DEFAULT_SESSIONS } from '../shared/time/sessionTimes';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../shared/time/tradingDay';
import { netPnl, rValue } from '../shared/trades/risk';
import type { TagGroup } from '../shared/trades/tags';
import type { StoredTrade } from '../shared/trades/trade';
import { atOnce } from '../shared/values/inParts';
import { seededRandom } from '../shared/values/seededRandom';
import { asStored, makeTrades } from './makeTrades';
import type { Timing } from './timing';

const LISTS = Array.from({ length: 17 }, (_, list) => list + 1);
const ITEMS = 5;
const MIN_TRADES = 10;

/** Times the figures and searches of the Insights page; with an item of each list a trade has some 25 keys. */
export function timeInsights(): Timing[] {
  const random = seededRandom(3);
  // The tags from asStored are replaced by one drawn item of each list, so each trade carries 17
  // tags.
  const made = asStored(makeTrades(50_000)).map((trade) => ({
    ...trade,
    tags: LISTS.map((list) => ({ tagId: tagId(list, Math.floor(random() * ITEMS)), score: null })),
  }));
  // As the page receives them: objects made here would lie differently in memory and be slower to read.
  const trades: StoredTrade[] = JSON.parse(JSON.stringify(made));
  // Minute 18 * 60 = 1080 is 18:00. This comes before the first timed step, as none of the calls
  // below is given the trading day.
  setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60, startZone: 'market' }, 'Europe/Berlin');

  const timings: Timing[] = [];
  // Measures synchronous work: a function returning a promise would be timed just until it handed
  // the promise over. The result is passed through so that the next step can use it.
  const time = <T>(name: string, work: () => T): T => {
    const start = performance.now();
    const result = work();
    timings.push({ name, ms: performance.now() - start });
    return result;
  };
  const dimensions = time('ways of grouping trades', () =>
    atOnce(dimensionsOf(trades, LISTS.map(tagGroup), DEFAULT_SESSIONS)),
  );
  const table = time('keys of all trades as numbers', () => atOnce(comboTable(trades, dimensions, netPnl)));
  time('figures of all groups', () => atOnce(groupsOfTable(table, trades, dimensions, netPnl, MIN_TRADES)));
  time('search for combinations', () => likelyCombos({ table, minTrades: MIN_TRADES }));

  const partial = { share: 0.5, atR: 1 };
  // The key has to be the very name that tagGroup gives the tag, so both come from itemName. List
  // 4 gives the dimension "tag:4" and the key "Item 4.0".
  const item = (list: number) => ({ dimension: `tag:${list}`, key: itemName(list, 0) });
  const traded = time('results of all trades as numbers', () => planTrades(trades, null, 'net'));
  const withPartial = time('the same with a partial exit', () => planTrades(trades, partial, 'net'));
  const marks = time('groups of a plan as numbers', () => {
    const suggested = { focus: [1, 2, 3].map(item), avoid: [4, 5, 6, 7, 8].map(item) };
    return atOnce(markGroups(traded.ordered, dimensions, { focus: [], avoid: [] }, suggested));
  });
  // The trades with a partial exit were worked out from the same partial object that is offered
  // here; the two have to stay in step.
  const question: PlanQuestion = {
    balance: 50_000,
    minTrades: MIN_TRADES,
    trades: traded.input,
    partial: withPartial.input,
    offers: { riskShare: 0.01, maxTradesPerDay: 10, dailyLossLimitR: 3, dailyProfitTargetR: 5, partial },
    ...marks,
  };
  time('search for a plan among 768', () => searchPlan(question));
  // Trades without an R value drop out, since flatMap flattens the empty array away. An R of 0
  // stays, because ?? replaces nothing but null and undefined.
  const results = trades.flatMap((trade) => rValue(trade, 'net') ?? []);
  time('risk per trade over the next 100 trades', () => sizingRuns(results, 100));
  return timings;
}

/**
 * Items run from 0 to 4, so no two lists share an id: list 1 has 5 to 9, list 2 has 10 to 14, and
 * list 17 ends at 89.
 */
function tagId(list: number, item: number): number {
  return list * ITEMS + item;
}

function itemName(list: number, item: number): string {
  return `Item ${list}.${item}`;
}

function tagGroup(list: number): TagGroup {
  const tags = Array.from({ length: ITEMS }, (_, item) => ({
    id: tagId(list, item),
    groupId: list,
    name: itemName(list, item),
    gaugeMax: null,
    lowerIsBetter: false,
    retired: false,
  }));
  return { id: list, kind: 'checklist', name: `List ${list}`, singleChoice: false, tags };
}

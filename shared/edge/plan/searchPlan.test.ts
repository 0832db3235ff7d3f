import { describe, expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import type { StoredTrade } from '../../trades/trade';
import { atOnce } from '../../values/inParts';
import type { Dimension } from '../dimension';
import type { GroupRef } from './choices';
import { leavesOut, markGroups, type PlanGroups, type PlanQuestion } from './planQuestion';
import { joinSearch, searchPlan, splitSearch } from './searchPlan';
import { NO_RULES, type PlanRules, planTrades, rulesOf, runPlan } from './tradingPlan';

const SIDE: Dimension = { id: 'side', title: 'Side', keysOf: ({ direction }) => [direction] };
const SYMBOL: Dimension = { id: 'symbol', title: 'Symbol', keysOf: ({ symbol }) => [symbol] };
const DIMENSIONS = [SIDE, SYMBOL];
const LONG = { dimension: 'side', key: 'long' };
const SHORT = { dimension: 'side', key: 'short' };
const ES = { dimension: 'symbol', key: 'ES' };
const NONE: PlanGroups = { focus: [], avoid: [] };

type Setup = { suggested?: PlanGroups; chosen?: PlanGroups; offers?: Partial<PlanRules>; minTrades?: number };

function plan(trades: readonly StoredTrade[], { suggested = NONE, chosen = NONE, offers, minTrades = 1 }: Setup) {
  const partial = offers?.partial ?? null;
  const { ordered, input } = planTrades(trades, null, 'net');
  const question: PlanQuestion = {
    balance: 50_000,
    minTrades,
    trades: input,
    partial: partial && planTrades(trades, partial, 'net').input,
    offers: { ...NO_RULES, ...offers },
    ...atOnce(markGroups(ordered, DIMENSIONS, chosen, suggested)),
  };
  const found = searchPlan(question);
  expect(joinSearch(splitSearch(question, 2).map(searchPlan))).toEqual(found);
  if (!found.plan) return found.isBeatenByFew ? 'few' : null;
  const { focus, avoid, rules } = found.plan;
  return { focus, avoid, rules };
}

/** Each on a day of its own, at a risk of $100. */
function journal(...trades: [direction: 'long' | 'short', symbol: string, grossPnl: number][]): StoredTrade[] {
  return trades.map(([direction, symbol, grossPnl], place) =>
    testTrade({
      id: place + 1,
      direction,
      symbol,
      grossPnl,
      riskOverride: 100,
      entryTime: `2025-03-${String(place + 3).padStart(2, '0')}T10:00:00`,
    }),
  );
}

const trades = journal(['long', 'ES', 100], ['short', 'ES', -50], ['short', 'CL', -80], ['long', 'CL', 60]);

describe('the search for a plan', () => {
  it.each<{ name: string; setup: Setup; focus?: number; avoid?: number }>([
    { name: 'leaves out a losing group', setup: { suggested: { focus: [], avoid: [SHORT, LONG] } }, avoid: 1 },
    // Only long trades in ES: without a loss, and so without a drawdown, the higher net wins.
    { name: 'focuses no more than it helps', setup: { suggested: { focus: [LONG, ES], avoid: [] } }, focus: 1 },
    {
      name: 'takes fewer rules when more change nothing',
      setup: { suggested: { focus: [LONG], avoid: [SHORT] } },
      focus: 1,
    },
    { name: 'holds what the trader chose', setup: { chosen: { focus: [], avoid: [SHORT] } } },
  ])('$name', ({ setup, focus = 0, avoid = 0 }) => {
    expect(plan(trades, setup)).toEqual({ focus, avoid, rules: NO_RULES });
  });

  it.each<{ name: string; trades: StoredTrade[]; setup: Setup; found?: 'few' }>([
    // Both long trades alone made 160 without a fall, but three are asked for.
    { name: 'nothing is offered', trades, setup: {} },
    {
      name: 'a plan would take too few trades',
      trades,
      setup: { suggested: { focus: [LONG], avoid: [SHORT] }, minTrades: 3 },
      found: 'few',
    },
    {
      name: 'only not trading would have been better',
      trades: journal(['long', 'ES', -100], ['short', 'ES', -100]),
      setup: { chosen: { focus: [], avoid: [LONG, SHORT] } },
    },
  ])('finds none when $name', ({ trades, setup, found = null }) => expect(plan(trades, setup)).toBe(found));

  it('finds what the plan makes when it is run in full', () => {
    const busy = trades.map((trade) => ({
      ...trade,
      entryTime: '2025-03-03T10:00:00',
      quantity: 2,
      maxOpenProfit: trade.grossPnl > 0 ? 100 : 0,
    }));
    const partial = { share: 0.5, atR: 1 };
    const found = plan(busy, { suggested: { focus: [], avoid: [SHORT] }, offers: { partial, maxTradesPerDay: 1 } });
    expect(found).toEqual({ focus: 0, avoid: 1, rules: { ...NO_RULES, partial } });
    // Half at +100 and half at +60.
    const isLong = ({ direction }: StoredTrade) => direction === 'long';
    const run = runPlan(planTrades(busy, partial, 'net'), isLong, { ...NO_RULES, partial }, 50_000);
    expect(run).toMatchObject({ net: 180, maxDrawdown: 0 });
  });
});

it('tells the groups to avoid that leave out further trades', () => {
  const marks = atOnce(markGroups(trades, DIMENSIONS, NONE, { focus: [LONG], avoid: [ES, SHORT, ES] }));
  const found = (focus: number) => [0, 1, 2].map((avoid) => leavesOut(marks, focus, avoid));
  expect([found(0), found(1)]).toEqual([
    [true, true, false],
    [true, false, false],
  ]);
});

it('joins the keys of a dimension in one rule', () => {
  const groups: GroupRef[] = [LONG, ES, SHORT];
  expect(rulesOf(groups)).toEqual({ side: ['long', 'short'], symbol: ['ES'] });
});

import type { StoredTrade } from '../../trades/trade';
import type { InParts } from '../../values/inParts';
import type { Dimension, KeyTest } from '../dimension';
import { groupRuleTest } from '../groupRules';
import type { RunInput } from '../simulation/runRules';
import type { GroupRef } from './choices';
import { type PlanRules, rulesOf } from './tradingPlan';

/** Groups to focus on and to avoid. */
export type PlanGroups<Group extends GroupRef = GroupRef> = { focus: readonly Group[]; avoid: readonly Group[] };

/** Which trades remain under the groups that plans try: 1 for each that does. */
export type GroupMarks = {
  /** For each number of suggested groups to focus on, from none. */
  focused: Uint8Array[];
  /** The same for those to avoid, each with their number. */
  notAvoided: { avoid: number; isOpen: Uint8Array }[];
};

/** All that the search for a plan needs, as plain numbers that a worker can take. */
export type PlanQuestion = GroupMarks & {
  balance: number;
  /** A plan that takes fewer trades proves nothing. */
  minTrades: number;
  trades: RunInput;
  /** The same trades with the partial exit that is offered. */
  partial: RunInput | null;
  /** What a plan may add, each by itself or with the others. */
  offers: PlanRules;
};

/** Between two pauses. */
const TRADES_A_PART = 5000;

export function* markGroups(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  /** The trader's own groups, which every plan holds. */
  chosen: PlanGroups,
  /** Of these the first one, the first two and so on are tried. */
  suggested: PlanGroups,
): InParts<GroupMarks> {
  const firstOnes = (groups: readonly GroupRef[]) => [[], ...groups.map((_, place) => groups.slice(0, place + 1))];
  const keeping = firstOnes(suggested.focus).map((focus) =>
    groupRuleTest(dimensions, rulesOf([...chosen.focus, ...focus]), {}),
  );
  const sparing = firstOnes(suggested.avoid).map((avoid) =>
    groupRuleTest(dimensions, {}, rulesOf([...chosen.avoid, ...avoid])),
  );
  const marks = yield* marksOf(trades, [...keeping, ...sparing]);
  return {
    focused: marks.slice(0, keeping.length),
    notAvoided: marks.slice(keeping.length).map((isOpen, avoid) => ({ avoid, isOpen })),
  };
}

/** For each test the trades that pass it. All tests of a trade at once: it takes longer to fetch than to ask. */
function* marksOf(trades: readonly StoredTrade[], tests: readonly KeyTest[]): InParts<Uint8Array[]> {
  const marks = tests.map((test) => ({ test, passes: new Uint8Array(trades.length) }));
  for (const [place, trade] of trades.entries()) {
    if (place % TRADES_A_PART === 0) yield;
    for (const { test, passes } of marks) if (test(trade)) passes[place] = 1;
  }
  return marks.map(({ passes }) => passes);
}

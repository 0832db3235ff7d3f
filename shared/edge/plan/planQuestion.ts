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
  const keeping = Array.from({ length: suggested.focus.length + 1 }, (_, count) =>
    markOf(trades, groupRuleTest(dimensions, rulesOf([...chosen.focus, ...suggested.focus.slice(0, count)]), {})),
  );
  // One more group each time. What one of them has stays out from there on.
  const sparing = [chosen.avoid, ...suggested.avoid.map((group) => [group])].map((avoid) =>
    markOf(trades, groupRuleTest(dimensions, {}, rulesOf(avoid))),
  );
  // All tests of a trade at once: it takes longer to fetch than to ask.
  for (const [place, trade] of trades.entries()) {
    if (place % TRADES_A_PART === 0) yield;
    for (const { test, passes } of keeping) if (test(trade)) passes[place] = 1;
    for (const { test, passes } of sparing) {
      if (!test(trade)) break;
      passes[place] = 1;
    }
  }
  return {
    focused: keeping.map(({ passes }) => passes),
    notAvoided: sparing.map(({ passes }, avoid) => ({ avoid, isOpen: passes })),
  };
}

/** Whether a suggested group to avoid leaves out trades that the plan would take without it. */
export function leavesOut({ focused, notAvoided }: GroupMarks, focus: number, avoid: number): boolean {
  const [before, after] = [notAvoided[avoid]?.isOpen, notAvoided[avoid + 1]?.isOpen];
  return focused[focus]?.some((isKept, place) => isKept && before?.[place] && !after?.[place]) === true;
}

function markOf(trades: readonly StoredTrade[], test: KeyTest) {
  return { test, passes: new Uint8Array(trades.length) };
}

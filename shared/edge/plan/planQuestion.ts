import { byEntry } from '../../trades/entryOrder';
import type { RMode } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import type { Dimension } from '../dimension';
import { type GroupRules, groupRuleReasons } from '../groupRules';
import type { PartialExit } from '../simulation/partialExit';
import type { RunInput } from '../simulation/runRules';
import { runInput } from '../simulation/simulate';
import type { GroupRef } from './choices';
import { outcomesUnder, type PlanRules, rulesOf } from './tradingPlan';

/** Trades in the order of entry, and their results as numbers. */
type PlanTrades = { ordered: StoredTrade[]; input: RunInput };

/** Groups to focus on and to avoid. */
export type PlanGroups<Group extends GroupRef = GroupRef> = { focus: readonly Group[]; avoid: readonly Group[] };

/** All that the search for a plan needs, as plain numbers that a worker can take. */
export type PlanQuestion = {
  balance: number;
  /** A plan that takes fewer trades proves nothing. */
  minTrades: number;
  trades: RunInput;
  /** The same trades with the partial exit that is offered. */
  partial: RunInput | null;
  /** What a plan may add, each by itself or with the others. */
  offers: PlanRules;
  /** For each number of suggested groups to focus on, from none: 1 for the trades that then remain. */
  focused: Uint8Array[];
  /** The same for those to avoid. */
  notAvoided: Uint8Array[];
};

export function planTrades(trades: readonly StoredTrade[], partial: PartialExit | null, rMode: RMode): PlanTrades {
  const ordered = trades.toSorted(byEntry);
  const { resultOf, rOf } = outcomesUnder(partial, rMode);
  return { ordered, input: runInput(ordered, resultOf, rOf) };
}

type Asked = Pick<PlanQuestion, 'balance' | 'minTrades' | 'offers'> & {
  trades: PlanTrades;
  partial: PlanTrades | null;
  dimensions: readonly Dimension[];
  /** The trader's own groups, which every plan holds. */
  chosen: PlanGroups;
  /** Of these the first one, the first two and so on are tried. */
  suggested: PlanGroups;
};

export function planQuestion({ trades, partial, dimensions, chosen, suggested, ...asked }: Asked): PlanQuestion {
  const { ordered, input } = trades;
  const everyTrade = new Uint8Array(ordered.length).fill(1);
  const counts = [...suggested.focus.keys(), suggested.focus.length];
  const focused = counts.map((count) => {
    const keep = rulesOf([...chosen.focus, ...suggested.focus.slice(0, count)]);
    return remaining(everyTrade, ordered, dimensions, keep, {});
  });
  // Each further group only takes trades away, so that those already gone needn't be asked again.
  let open = remaining(everyTrade, ordered, dimensions, {}, rulesOf(chosen.avoid));
  const notAvoided = [open];
  for (const group of suggested.avoid) {
    open = remaining(open, ordered, dimensions, {}, rulesOf([group]));
    notAvoided.push(open);
  }
  return { ...asked, trades: input, partial: partial?.input ?? null, focused, notAvoided };
}

function remaining(
  before: Uint8Array,
  ordered: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  keep: GroupRules,
  skip: GroupRules,
): Uint8Array {
  const asked = ordered.filter((_, place) => before[place] === 1);
  const left = groupRuleReasons(asked, dimensions, keep, skip);
  return before.map((isIn, place) => {
    const trade = ordered[place];
    return isIn === 1 && trade && !left.has(trade) ? 1 : 0;
  });
}

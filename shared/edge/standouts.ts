import type { ValueFunction } from '../stats/valueFunction';
import type { StoredTrade } from '../trades/trade';
import type { Dimension } from './dimension';
import { type EdgeGroup, edgeGroups } from './edgeGroups';
import { rankGroups } from './rankGroups';

/** How many trades a group needs. */
export const STANDOUT_TRADES = 3;
const LISTED = 3;

/** The groups that gained and lost most surely in a period, for the trader to do again or to stop. */
export function standouts(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  value: ValueFunction,
  /** Tells the groups of which it says nothing that they won. */
  isWonOnly: (group: EdgeGroup) => boolean,
): { worked: EdgeGroup[]; failed: EdgeGroup[] } {
  const groups = dimensions
    .flatMap((dimension) => edgeGroups(trades, dimension, value, STANDOUT_TRADES))
    .filter((group) => !isWonOnly(group));
  // Nobody should stop preparing a trade, whatever came of it.
  const prepared = new Set(dimensions.filter(({ listKind }) => listKind === 'pretrade').map(({ id }) => id));
  const habits = groups.filter(({ dimension }) => !prepared.has(dimension));
  return {
    worked: rankGroups(groups, trades.length, LISTED).best,
    failed: rankGroups(habits, trades.length, LISTED).worst,
  };
}

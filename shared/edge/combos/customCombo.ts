/*
 * Builds the group for parts picked by hand: pairs each part with its listed dimension, keeps the
 * trades that pass every key test and hands them to `comboGroup`. Titles and keys follow the order
 * of `dimensions`, whatever order the parts come in.
 */
import type { ValueFunction } from '../../stats/valueFunction';
import { winRate } from '../../stats/winRate';
import type { StoredTrade } from '../../trades/trade';
import { type Dimension, keyTest } from '../dimension';
import type { EdgeGroup } from '../edgeGroups';
import { comboGroup } from './comboGroup';
import type { ComboPart } from './comboParts';

/** The group of a combination that the trader put together; undefined when its parts can't form one. */
export function customCombo(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  parts: readonly ComboPart[],
  value: ValueFunction,
  minTrades: number,
): EdgeGroup | undefined {
  const found = dimensions.flatMap((dimension) =>
    parts.filter((part) => part.dimension === dimension.id).map(({ key }) => ({ dimension, key })),
  );
  const used = new Set(found.map(({ dimension }) => dimension.id));
  // A part of an unlisted dimension, or a second part of the same one, adds nothing to `used`,
  // which then stays smaller than `parts`.
  if (parts.length < 2 || used.size < parts.length) return undefined;
  const tests = found.map(({ dimension, key }) => keyTest(dimension, key));
  const own = trades.filter((trade) => tests.every((test) => test(trade)));
  return comboGroup(
    found.map(({ dimension }) => dimension),
    found.map(({ key }) => key),
    own,
    { value, minTrades, usual: winRate(trades) ?? 0 },
  );
}

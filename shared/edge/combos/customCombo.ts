import type { ValueFunction } from '../../stats/valueFunction';
import { winRate } from '../../stats/winRate';
import type { StoredTrade } from '../../trades/trade';
import type { Dimension } from '../dimension';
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
  if (parts.length < 2 || used.size < parts.length) return undefined;
  const own = trades.filter((trade) => found.every(({ dimension, key }) => dimension.keysOf(trade).includes(key)));
  return comboGroup(
    found.map(({ dimension }) => dimension),
    found.map(({ key }) => key),
    own,
    { value, minTrades, usual: winRate(trades) ?? 0 },
  );
}

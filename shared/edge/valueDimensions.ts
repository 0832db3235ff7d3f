import { distributionOf } from '../stats/distributionOf';
import type { StoredTrade } from '../trades/trade';
import { valueOf as valueNamed } from '../trades/tradeValues';
import type { Dimension } from './dimension';

/** Ranges of each custom value that the trades carry, worked out over these trades. */
export function valueDimensions(trades: readonly StoredTrade[], names: readonly string[], target = 6): Dimension[] {
  return names.flatMap((name) => {
    const carriers = trades.flatMap((trade) => {
      const value = valueNamed(trade, name);
      return value === undefined ? [] : [{ id: trade.id, value }];
    });
    if (carriers.length === 0) return [];
    const keys = new Map<number, readonly string[]>();
    const order = distributionOf(carriers, ({ value }) => value, target).map(({ from, to, items }) => {
      const label = `${from}–${to}`;
      for (const { id } of items) keys.set(id, [label]);
      return label;
    });
    return [{ id: `value:${name.toLowerCase()}`, title: name, keysOf: ({ id }) => keys.get(id) ?? [], order }];
  });
}

import { distributionOf } from '../stats/distributionOf';
import type { StoredTrade } from '../trades/trade';
import { valueOf as valueNamed } from '../trades/tradeValues';
import type { Dimension } from './dimension';

const NONE: readonly string[] = [];

/** Ranges of each custom value that the trades carry, worked out over these trades. */
export function valueDimensions(trades: readonly StoredTrade[], names: readonly string[], target = 6): Dimension[] {
  return names.flatMap((name) => {
    const carriers: { id: number; value: number }[] = [];
    for (const trade of trades) {
      const value = valueNamed(trade, name);
      if (value !== undefined) carriers.push({ id: trade.id, value });
    }
    if (carriers.length === 0) return [];
    // By id. Every trade is asked, and a list answers far sooner than a map.
    const keys: (readonly string[])[] = [];
    const order = distributionOf(carriers, ({ value }) => value, target).map(({ from, to, items }) => {
      const label = `${from}–${to}`;
      const own = [label];
      for (const { id } of items) keys[id] = own;
      return label;
    });
    return [{ id: `value:${name.toLowerCase()}`, title: name, keysOf: ({ id }) => keys[id] ?? NONE, order }];
  });
}

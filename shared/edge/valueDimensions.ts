import { valueRanges } from '../stats/valueRanges';
import type { StoredTrade } from '../trades/trade';
import { valueOf as valueNamed } from '../trades/tradeValues';
import type { Dimension, KeyTest } from './dimension';

const NONE: readonly string[] = [];
/** An en dash: the bounds may be negative. */
const BETWEEN = '–';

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
    const order = valueRanges(carriers, ({ value }) => value, target).map(({ bounds, items }) => {
      const label = bounds.join(BETWEEN);
      const own = [label];
      for (const { id } of items) keys[id] = own;
      return label;
    });
    const keysOf = ({ id }: StoredTrade) => keys[id] ?? NONE;
    const testFor = (key: string) => rangeTest(name, key);
    return [{ id: `value:${name.toLowerCase()}`, title: name, isNoted: true, keysOf, testFor, order }];
  });
}

/** By the range's own text: rules outlive the trades whose ranges they name, and other trades have other ranges. */
function rangeTest(name: string, key: string): KeyTest {
  const [from = Number.NaN, to] = key.split(BETWEEN).map(Number);
  return (trade) => {
    const value = valueNamed(trade, name);
    if (value === undefined) return false;
    return to === undefined ? value === from : value >= from && value < to;
  };
}

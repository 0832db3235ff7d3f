import type { ValueFunction } from '../../stats/valueFunction';
import { entryDay } from '../../time/tradingDay';
import { outcome } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import type { InParts } from '../../values/inParts';
import type { Dimension } from '../dimension';

/** A key under its dimension's place in the list. */
type ComboKey = { dimension: number; key: string };

/** What the search for combinations needs of the trades, as plain numbers that a worker can take. */
export type ComboTable = {
  /** By their numbers, which rise with the dimension. */
  keys: ComboKey[];
  /** Whose dimension asks for trades of two years. */
  seasonal: boolean[];
  /** The key numbers of all trades, one trade after the other, each in the order of the dimensions. */
  tradeKeys: Int32Array;
  /** Where each trade's keys begin; one more entry for the end of the last. */
  starts: Int32Array;
  /** `WON`, `LOST`, or 0 for a breakeven trade. */
  outcomes: Uint8Array;
  /** What each trade adds to a total: nothing when it is breakeven. */
  results: Float64Array;
  years: Int16Array;
};

/** Between two pauses. */
const TRADES_A_PART = 1000;
export const WON = 1;
export const LOST = 2;
const OUTCOMES = { breakeven: 0, win: WON, loss: LOST };

export function* comboTable(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  value: ValueFunction,
): InParts<ComboTable> {
  const { keys, tradeKeys, starts } = yield* numberedKeys(trades, dimensions);
  yield;
  const outcomes = Uint8Array.from(trades, (trade) => OUTCOMES[outcome(trade)]);
  return {
    keys,
    seasonal: keys.map(({ dimension }) => dimensions[dimension]?.seasonal === true),
    tradeKeys,
    starts,
    outcomes,
    results: Float64Array.from(trades, (trade, place) => (outcomes[place] === OUTCOMES.breakeven ? 0 : value(trade))),
    years: Int16Array.from(trades, (trade) => Number(entryDay(trade).slice(0, 4))),
  };
}

type NumberedKeys = Pick<ComboTable, 'keys' | 'tradeKeys' | 'starts'>;

function* numberedKeys(trades: readonly StoredTrade[], dimensions: readonly Dimension[]): InParts<NumberedKeys> {
  const met: ComboKey[] = [];
  const numbers = dimensions.map(() => new Map<string, number>());
  let own = new Int32Array(trades.length * dimensions.length);
  let count = 0;
  const starts = new Int32Array(trades.length + 1);
  for (const [place, trade] of trades.entries()) {
    if (place % TRADES_A_PART === 0) yield;
    for (const [dimension, { keysOf }] of dimensions.entries()) {
      const from = count;
      for (const key of keysOf(trade)) {
        let number = numbers[dimension]?.get(key);
        if (number === undefined) {
          number = met.length;
          numbers[dimension]?.set(key, number);
          met.push({ dimension, key });
        }
        if (count > from && own.subarray(from, count).includes(number)) continue;
        if (count === own.length) own = doubled(own);
        own[count] = number;
        count += 1;
      }
    }
    starts[place + 1] = count;
  }
  // Numbered anew, so that the numbers rise with the dimension.
  const order = [...met.keys()].sort((a, b) => (met[a]?.dimension ?? 0) - (met[b]?.dimension ?? 0));
  const renumbered = new Int32Array(met.length);
  for (const [number, old] of order.entries()) renumbered[old] = number;
  const tradeKeys = own.subarray(0, count).map((old) => renumbered[old] ?? 0);
  return { keys: order.flatMap((old) => met[old] ?? []), tradeKeys, starts };
}

function doubled(list: Int32Array<ArrayBuffer>): Int32Array<ArrayBuffer> {
  const longer = new Int32Array(2 * list.length + 1);
  longer.set(list);
  return longer;
}

import type { ValueFunction } from '../../stats/valueFunction';
import { outcome } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import type { InParts } from '../../values/inParts';
import type { Dimension } from '../dimension';
import type { GroupRef } from '../plan/choices';
import { entryYear } from '../spans';

/** A key under its dimension's place in the list. */
type ComboKey = { dimension: number; key: string };

/** What the search for combinations needs of the trades, as plain numbers that a worker can take. */
export type ComboTable = {
  /** By their numbers, which rise with the dimension. */
  keys: ComboKey[];
  /** Whose dimension asks for trades of two years. */
  seasonal: boolean[];
  /** Of which combinations are made: the search passes over the others. */
  combined: boolean[];
  /** Which a plan may leave out by itself. */
  avoidable: boolean[];
  /** The key numbers of all trades, one trade after the other, each in the order of the dimensions. */
  tradeKeys: Uint8Array | Uint16Array;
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
  const { addKeysOf, numbered } = keyNumbers(dimensions, trades.length);
  const starts = new Int32Array(trades.length + 1);
  const outcomes = new Uint8Array(trades.length);
  const results = new Float64Array(trades.length);
  const years = new Int16Array(trades.length);
  // All of a trade at once: it takes longer to fetch than to ask.
  const addTrade = (trade: StoredTrade, place: number) => {
    starts[place + 1] = addKeysOf(trade);
    outcomes[place] = OUTCOMES[outcome(trade)];
    results[place] = outcomes[place] === OUTCOMES.breakeven ? 0 : value(trade);
    years[place] = entryYear(trade);
  };
  for (const [place, trade] of trades.entries()) {
    if (place % TRADES_A_PART === 0) yield;
    addTrade(trade, place);
  }
  yield;
  const { keys, tradeKeys } = numbered();
  const seasonal = keys.map(({ dimension }) => dimensions[dimension]?.seasonal === true);
  const combined = keys.map(({ dimension, key }) => dimensions[dimension]?.combines?.(key) !== false);
  const avoidable = keys.map(({ dimension, key }) => dimensions[dimension]?.suggests?.(key, 'avoid') !== false);
  return { keys, seasonal, combined, avoidable, tradeKeys, starts, outcomes, results, years };
}

/** The same table, of which no combinations with those groups are made. */
export function withoutCombos(
  table: ComboTable,
  dimensions: readonly Dimension[],
  isMeant: (group: GroupRef) => boolean,
): ComboTable {
  const combined = table.keys.map(({ dimension, key }, number) => {
    const id = dimensions[dimension]?.id ?? '';
    return table.combined[number] === true && !isMeant({ dimension: id, key });
  });
  return { ...table, combined };
}

/** Numbers the keys of one trade after the other. */
function keyNumbers(dimensions: readonly Dimension[], trades: number) {
  const met: ComboKey[] = [];
  const lists = dimensions.map(({ keysOf }, dimension) => ({ dimension, keysOf, numbers: new Map<string, number>() }));
  let own = new Uint16Array(trades * dimensions.length);
  let count = 0;
  return {
    /** Answers how many keys all trades have so far. */
    addKeysOf(trade: StoredTrade): number {
      for (const { dimension, keysOf, numbers } of lists) {
        const from = count;
        for (const key of keysOf(trade)) {
          let number = numbers.get(key);
          if (number === undefined) {
            number = met.length;
            numbers.set(key, number);
            met.push({ dimension, key });
          }
          if (count > from && own.subarray(from, count).includes(number)) continue;
          if (count === own.length) own = doubled(own);
          own[count] = number;
          count += 1;
        }
      }
      return count;
    },
    /** Numbered anew, so that the numbers rise with the dimension. */
    numbered(): Pick<ComboTable, 'keys' | 'tradeKeys'> {
      const order = [...met.keys()].sort((a, b) => (met[a]?.dimension ?? 0) - (met[b]?.dimension ?? 0));
      const renumbered = new Uint16Array(met.length);
      for (const [number, old] of order.entries()) renumbered[old] = number;
      // Each worker gets a copy of its own: the smaller the sooner.
      const tradeKeys = met.length > 256 ? new Uint16Array(count) : new Uint8Array(count);
      for (let at = 0; at < count; at += 1) tradeKeys[at] = renumbered[own[at] ?? 0] ?? 0;
      return { keys: order.flatMap((old) => met[old] ?? []), tradeKeys };
    },
  };
}

function doubled(list: Uint16Array<ArrayBuffer>): Uint16Array<ArrayBuffer> {
  const longer = new Uint16Array(2 * list.length + 1);
  longer.set(list);
  return longer;
}

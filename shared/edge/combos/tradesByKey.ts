import type { ComboTable } from './comboTable';

/** For each key the places of its trades, rising. */
export type TradesByKey = readonly Int32Array[];

export function tradesByKey({ keys, tradeKeys, starts }: ComboTable): TradesByKey {
  const counts = new Int32Array(keys.length);
  for (let at = 0; at < tradeKeys.length; at += 1) {
    const key = tradeKeys[at] ?? 0;
    counts[key] = (counts[key] ?? 0) + 1;
  }
  const lists = Array.from(counts, (count) => new Int32Array(count));
  const filled = new Int32Array(keys.length);
  for (let place = 0; place + 1 < starts.length; place += 1) {
    const end = starts[place + 1] ?? 0;
    for (let at = starts[place] ?? 0; at < end; at += 1) {
      const key = tradeKeys[at] ?? 0;
      const next = filled[key] ?? 0;
      const list = lists[key];
      if (list) list[next] = place;
      filled[key] = next + 1;
    }
  }
  return lists;
}

/** The places of the trades that have all the keys. */
export function tradesWith(table: ComboTable, lists: TradesByKey, keys: readonly number[]): number[] {
  return Array.from(shortestList(lists, keys).filter((place) => hasKeys(table, place, keys)));
}

/** The place of the first of them. */
export function firstWith(table: ComboTable, lists: TradesByKey, keys: readonly number[]): number {
  return shortestList(lists, keys).find((place) => hasKeys(table, place, keys)) ?? 0;
}

/** The trades of the rarest of the keys. */
function shortestList(lists: TradesByKey, keys: readonly number[]): Int32Array {
  return keys
    .map((key) => lists[key] ?? new Int32Array())
    .reduce((short, list) => (list.length < short.length ? list : short));
}

function hasKeys({ tradeKeys, starts }: ComboTable, place: number, keys: readonly number[]): boolean {
  const own = tradeKeys.subarray(starts[place], starts[place + 1]);
  return keys.every((key) => own.includes(key));
}

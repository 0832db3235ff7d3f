import type { ComboTable } from './comboTable';
import { hasKeys, shortestList, type TradesByKey } from './tradesByKey';

/** Whether the trades, one after the other, show the one set of keys before the other. */
export function isShownFirst(
  table: ComboTable,
  lists: TradesByKey,
  a: readonly number[],
  b: readonly number[],
): boolean {
  const [first = 0, other = 0] = [a, b].map((keys) => firstWith(table, lists, keys));
  if (first !== other) return first < other;
  // In one trade comes first whose keys stand first; a pair comes before what extends it.
  const own = table.tradeKeys.subarray(table.starts[first], table.starts[first + 1]);
  const at = a.findIndex((key, place) => key !== b[place]);
  const [next, otherNext] = [a[at], b[at]];
  if (next === undefined || otherNext === undefined) return a.length < b.length;
  return own.indexOf(next) < own.indexOf(otherNext);
}

function firstWith(table: ComboTable, lists: TradesByKey, keys: readonly number[]): number | undefined {
  return shortestList(lists, keys).find((place) => hasKeys(table, place, keys));
}

import type { ComboTable } from './comboTable';

/** A set of keys, and the place of the first trade that has them all. */
type Shown = { keys: readonly number[]; first: number };

/** Whether the trades, one after the other, show the one set of keys before the other. */
export function isShownFirst(table: ComboTable, a: Shown, b: Shown): boolean {
  if (a.first !== b.first) return a.first < b.first;
  // In one trade comes first whose keys stand first; a pair comes before what extends it.
  const own = table.tradeKeys.subarray(table.starts[a.first], table.starts[a.first + 1]);
  const at = a.keys.findIndex((key, place) => key !== b.keys[place]);
  const [next, otherNext] = [a.keys[at], b.keys[at]];
  if (next === undefined || otherNext === undefined) return a.keys.length < b.keys.length;
  return own.indexOf(next) < own.indexOf(otherNext);
}

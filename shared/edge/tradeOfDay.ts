import { tradesByDay } from '../stats/tradesByDay';
import type { StoredTrade } from '../trades/trade';
import { compareText } from '../values/compareText';

/** By id, each trade's place from 1 among the given trades of its day. */
export function tradeOfDay(trades: readonly StoredTrade[]): Map<number, number> {
  const places = new Map<number, number>();
  for (const day of tradesByDay(trades).values()) {
    const ordered = day.toSorted((a, b) => compareText(a.entryTime, b.entryTime) || a.id - b.id);
    for (const [index, { id }] of ordered.entries()) places.set(id, index + 1);
  }
  return places;
}

import { tradesByDay } from '../stats/tradesByDay';
import { byEntry } from '../trades/entryOrder';
import type { StoredTrade } from '../trades/trade';

/** By id, each trade's place from 1 among the given trades of its day. */
export function tradeOfDay(trades: readonly StoredTrade[]): Map<number, number> {
  const places = new Map<number, number>();
  for (const day of tradesByDay(trades).values()) {
    const ordered = day.toSorted(byEntry);
    for (const [index, { id }] of ordered.entries()) places.set(id, index + 1);
  }
  return places;
}

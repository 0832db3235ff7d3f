import { tradesByDay } from '../stats/tradesByDay';
import type { StoredTrade } from '../trades/trade';
import { groupBy } from '../values/groupBy';

/** The most trades that one account took in a day. */
export function fullestDay(trades: readonly StoredTrade[]): number {
  let most = 0;
  for (const ofAccount of groupBy(trades, ({ account }) => account).values()) {
    for (const { length } of tradesByDay(ofAccount).values()) most = Math.max(most, length);
  }
  return most;
}

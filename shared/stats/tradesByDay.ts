import { entryDay } from '../time/tradingDay';
import type { StoredTrade } from '../trades/trade';
import { groupBy } from '../values/groupBy';

/** The trades of each trading day that has any; days come in the order in which they are first met. */
export type TradesByDay = ReadonlyMap<string, StoredTrade[]>;

export function tradesByDay(trades: readonly StoredTrade[]): TradesByDay {
  return groupBy(trades, entryDay);
}

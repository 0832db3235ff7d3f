import { createContext, useContext } from 'react';
import { type TradesByDay, tradesByDay } from '../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../shared/trades/trade';

/** How many trades the journal has on a trading day. */
type CountTrades = (day: string) => number;

export const DayTradeCountContext = createContext<CountTrades>(() => 0);

/** Whether the journal has trades on any of the days. Where a page shows none, the filter holds them back. */
export function useHasTrades(days: readonly string[]): boolean {
  const countOn = useContext(DayTradeCountContext);
  return days.some((day) => countOn(day) > 0);
}

/** Whether the page's filter holds back some of the day's trades. */
export function useIsDayFiltered(day: string, shown: readonly StoredTrade[]): boolean {
  return shown.length < useContext(DayTradeCountContext)(day);
}

export function dayTradeCount(trades: readonly StoredTrade[]): CountTrades {
  let days: TradesByDay | undefined;
  return (day) => {
    // Few pages ask, and a long list takes its time.
    days ??= tradesByDay(trades);
    return days.get(day)?.length ?? 0;
  };
}

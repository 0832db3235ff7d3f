import { createContext, useContext } from 'react';
import { entryDay } from '../../shared/time/tradingDay';
import type { StoredTrade } from '../../shared/trades/trade';

/** Whether the journal has trades on a trading day. */
type HasTrades = (day: string) => boolean;

export const HasTradesContext = createContext<HasTrades>(() => false);

/** Whether the journal has trades on any of the days. Where a page shows none, the filter holds them back. */
export function useHasTrades(days: readonly string[]): boolean {
  const hasTrades = useContext(HasTradesContext);
  return days.some((day) => hasTrades(day));
}

export function dayHasTrades(trades: readonly StoredTrade[]): HasTrades {
  let days: ReadonlySet<string> | undefined;
  return (day) => {
    // Few pages ask, and a long list takes its time.
    days ??= new Set(trades.map(entryDay));
    return days.has(day);
  };
}

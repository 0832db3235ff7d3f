/*
 * Keeps the first account met on each day and stops at the first trade there from another, so the
 * trades may come in any order.
 */
import { entryDay } from '../time/tradingDay';
import type { StoredTrade } from '../trades/trade';

/** Whether a day has trades of several accounts. */
export function accountsShareDays(trades: readonly StoredTrade[]): boolean {
  const first = trades[0]?.account;
  // Settles one account, or no trades, without working out days.
  if (trades.every(({ account }) => account === first)) return false;
  const accounts = new Map<string, string>();
  return trades.some((trade) => {
    const day = entryDay(trade);
    const known = accounts.get(day) ?? trade.account;
    accounts.set(day, known);
    return trade.account !== known;
  });
}

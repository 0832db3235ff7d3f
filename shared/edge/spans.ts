import { entryDay } from '../time/tradingDay';
import type { StoredTrade } from '../trades/trade';

export function daysSpanned(trades: readonly StoredTrade[]): number {
  return new Set(trades.map((trade) => entryDay(trade))).size;
}

/** How many calendar years hold a trading day of the trades. */
export function yearsSpanned(trades: readonly StoredTrade[]): number {
  return new Set(trades.map((trade) => entryDay(trade).slice(0, 4))).size;
}

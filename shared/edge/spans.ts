import { entryDay } from '../time/tradingDay';
import type { StoredTrade } from '../trades/trade';
import { groupBy } from '../values/groupBy';

export function daysSpanned(trades: readonly StoredTrade[]): number {
  return new Set(trades.map((trade) => entryDay(trade))).size;
}

/** The calendar year of a trade's trading day. */
export function entryYear(trade: StoredTrade): number {
  return Number(entryDay(trade).slice(0, 4));
}

/**
 * Over how many years trades are spread, by the year of each. One counts only with at least half of its even share: a
 * single trade in a second year makes no season.
 */
export function yearsSpanned(years: readonly number[]): number {
  const counts = Array.from(groupBy(years, (year) => year).values(), ({ length }) => length);
  return counts.filter((count) => 2 * count * counts.length >= years.length).length;
}

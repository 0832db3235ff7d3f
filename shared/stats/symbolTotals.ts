/*
 * Groups trades by market and ranks the markets by their total. Breakeven trades add their value
 * here too, unlike in the net result of `resultFigures`.
 */
import { netPnl } from '../trades/risk';
import { marketOf } from '../trades/symbolGrouping';
import type { StoredTrade } from '../trades/trade';
import { roundCents, roundSum } from '../values/money';
import type { ValueFunction } from './valueFunction';

type SymbolTotal = { symbol: string; total: number; average: number; trades: number };

/** The result of each market, best first. */
export function symbolTotals(trades: readonly StoredTrade[], value: ValueFunction = netPnl): SymbolTotal[] {
  const markets = new Map<string, { total: number; trades: number }>();
  for (const trade of trades) {
    const symbol = marketOf(trade.symbol);
    const { total, trades: count } = markets.get(symbol) ?? { total: 0, trades: 0 };
    // The running total must keep more than cents: 300 trades of -1 / 300 have to end at -1.
    markets.set(symbol, { total: roundSum(total + value(trade)), trades: count + 1 });
  }
  // The average divides the total before it is rounded to cents. Sorting compares rounded totals,
  // so markets that show the same total go by name.
  return [...markets]
    .map(([symbol, { total, trades }]) => ({
      symbol,
      total: roundCents(total),
      average: roundCents(total / trades),
      trades,
    }))
    .sort((a, b) => b.total - a.total || a.symbol.localeCompare(b.symbol));
}

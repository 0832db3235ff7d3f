import { netPnl, type RMode, rValue } from './risk';
import type { StoredTrade } from './trade';

/** What results are shown and summed in, on every page. */
export type ResultUnit = 'dollars' | 'r';

export function isResultUnit(value: unknown): value is ResultUnit {
  return value === 'dollars' || value === 'r';
}

/** The trade's result, or null in R for a trade without a risk. */
export function tradeResult(trade: StoredTrade, unit: ResultUnit, rMode: RMode): number | null {
  return unit === 'dollars' ? netPnl(trade) : rValue(trade, rMode);
}

export function tradesWithResult(trades: readonly StoredTrade[], unit: ResultUnit, rMode: RMode): StoredTrade[] {
  return unit === 'dollars' ? [...trades] : trades.filter((trade) => rValue(trade, rMode) !== null);
}

/** For sums: a trade without a result counts as 0. */
export function resultOf(unit: ResultUnit, rMode: RMode): (trade: StoredTrade) => number {
  return (trade) => tradeResult(trade, unit, rMode) ?? 0;
}

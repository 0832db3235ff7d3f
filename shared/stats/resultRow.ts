/*
 * Turns a list of trades into the figures of a table row, by way of `performanceStats`.
 */
import type { StoredTrade } from '../trades/trade';
import { performanceStats } from './performanceStats';
import type { ValueFunction } from './valueFunction';

/** What one row of a table says of its trades. */
export type ResultRow = {
  trades: StoredTrade[];
  winRate: number | null;
  /**
   * Out of all trades, whereas `winRate` leaves breakeven ones out: a win, a loss and two
   * breakeven trades give 0.5 for both. Null for an empty list, which would divide 0 by 0.
   */
  breakevenRate: number | null;
  average: number | null;
  total: number;
  profitFactor: number | null;
};

export function resultRow(trades: StoredTrade[], value: ValueFunction): ResultRow {
  const stats = performanceStats(trades, value);
  return {
    trades,
    winRate: stats.winRate,
    breakevenRate: trades.length === 0 ? null : stats.breakeven / trades.length,
    average: stats.expectancy,
    total: stats.netPnl,
    profitFactor: stats.profitFactor,
  };
}

import { entryDay } from '../time/tradingDay';
import { netPnl, outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import { byExitTime } from './byExitTime';
import { maxDrawdownOf, runningTotals } from './equityCurve';
import type { ValueFunction } from './valueFunction';

export type PerformanceStats = {
  trades: number;
  winners: number;
  losers: number;
  breakeven: number;
  /** Of winners and losers alone; breakeven trades add nothing. */
  netPnl: number;
  /** Of the trades that were won or lost. */
  winRate: number | null;
  profitFactor: number | null;
  /** Per trade, breakeven trades counted. */
  expectancy: number | null;
  averageWinner: number | null;
  /** Negative. */
  averageLoser: number | null;
  maxDrawdown: number;
  tradingDays: number;
};

export function performanceStats(trades: readonly StoredTrade[], value: ValueFunction = netPnl): PerformanceStats {
  const counts = { win: 0, loss: 0, breakeven: 0 };
  const sums = { win: 0, loss: 0, breakeven: 0 };
  const days = new Set<string>();
  const results = byExitTime(trades).map((trade) => {
    const kind = outcome(trade);
    const result = value(trade);
    counts[kind] += 1;
    sums[kind] += result;
    days.add(entryDay(trade));
    return result;
  });
  const total = roundCents(sums.win + sums.loss);
  const decided = counts.win + counts.loss;
  return {
    trades: trades.length,
    winners: counts.win,
    losers: counts.loss,
    breakeven: counts.breakeven,
    netPnl: total,
    winRate: decided === 0 ? null : counts.win / decided,
    // In gross R a trade that lost only its commission counts as lost and has a gain.
    profitFactor: sums.loss < 0 ? sums.win / -sums.loss : null,
    expectancy: trades.length === 0 ? null : total / trades.length,
    averageWinner: counts.win === 0 ? null : sums.win / counts.win,
    averageLoser: counts.loss === 0 ? null : sums.loss / counts.loss,
    maxDrawdown: maxDrawdownOf(runningTotals(results)),
    tradingDays: days.size,
  };
}

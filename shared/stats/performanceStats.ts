/*
 * Sums up trades in a single pass that fills the counts, the sums and the set of trading days, and
 * keeps the results for the drawdown. `resultFigures` derives its ratios from the same counts and
 * sums.
 */
import { entryDay } from '../time/tradingDay';
import { netPnl, outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import { byExitTime } from './byExitTime';
import { maxDrawdownOf, runningTotals } from './equityCurve';
import { outcomeSums, type ResultFigures, resultFigures } from './resultFigures';
import type { ValueFunction } from './valueFunction';

export type PerformanceStats = ResultFigures & {
  trades: number;
  winners: number;
  losers: number;
  breakeven: number;
  averageWinner: number | null;
  /** Negative. */
  averageLoser: number | null;
  /**
   * Positive, unlike the average loser.
   */
  maxDrawdown: number;
  tradingDays: number;
};

export function performanceStats(trades: readonly StoredTrade[], value: ValueFunction = netPnl): PerformanceStats {
  const { counts, sums } = outcomeSums();
  const days = new Set<string>();
  // A drawdown depends on the order of the results, hence by exit.
  const results = byExitTime(trades).map((trade) => {
    // The kind doesn't depend on `value`, so a trade counted as lost can add a positive result to
    // the losses.
    const kind = outcome(trade);
    const result = value(trade);
    counts[kind] += 1;
    sums[kind] += result;
    days.add(entryDay(trade));
    return result;
  });
  return {
    trades: trades.length,
    winners: counts.win,
    losers: counts.loss,
    breakeven: counts.breakeven,
    ...resultFigures({ counts, sums }),
    averageWinner: counts.win === 0 ? null : roundCents(sums.win) / counts.win,
    averageLoser: counts.loss === 0 ? null : roundCents(sums.loss) / counts.loss,
    maxDrawdown: maxDrawdownOf(runningTotals(results)),
    tradingDays: days.size,
  };
}

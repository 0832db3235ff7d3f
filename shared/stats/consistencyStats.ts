/*
 * Measures how evenly a result is spread over its days. Trades are first summed into one result
 * per day, and the figures are then drawn from those sums, so a caller that already has the sums
 * can enter at `consistencyOf`.
 */
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { shownSign } from '../values/money';
import { averageResult, sumAmounts } from './average';
import { bestAndWorstDay } from './bestAndWorstDay';
import { type DayResult, dailyResults } from './dailyResults';
import type { ValueFunction } from './valueFunction';

export type ConsistencyStats = {
  days: number;
  winningDays: number;
  losingDays: number;
  bestDay: DayResult | null;
  worstDay: DayResult | null;
  /**
   * Null without days, like the best and worst day.
   */
  averageDay: number | null;
  /** The best day's part of the whole result, when both are a gain. */
  bestDayShare: number | null;
};

export function consistencyStats(trades: readonly StoredTrade[], value: ValueFunction = netPnl): ConsistencyStats {
  return consistencyOf(dailyResults(trades, value));
}

/**
 * The share can exceed 1: days of 100 and -50 total 50, which gives 100 / 50 = 2.
 */
export function consistencyOf(days: readonly DayResult[]): ConsistencyStats {
  const results = days.map((day) => day.result);
  // Rounded at each addition, so that days which cancel out do not leave a tiny gain to divide by.
  const total = sumAmounts(results);
  const { best, worst } = bestAndWorstDay(days) ?? { best: null, worst: null };
  return {
    days: days.length,
    winningDays: results.filter((result) => shownSign(result) > 0).length,
    losingDays: results.filter((result) => shownSign(result) < 0).length,
    bestDay: best,
    worstDay: worst,
    averageDay: averageResult(results),
    bestDayShare: best !== null && shownSign(best.result) > 0 && shownSign(total) > 0 ? best.result / total : null,
  };
}

/*
 * Computes the dashboard's figures from a list of trades. One pass feeds the running sums of the
 * execution figures and the mean R, and leaves a small row per trade; the figures of days, ratios,
 * curves and runs are then derived from these rows. Day figures group the rows by entry day, while
 * curves and runs need them in exit order. The yearly pace passes from the day figures to the
 * curve figures, where it is set against the drawdown.
 */
import { entryDay } from '../time/tradingDay';
import { netPnl, type Outcome, outcome, type RMode, rValue } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { byExitTime } from './byExitTime';
import { consistencyOf } from './consistencyStats';
import { rPerDay } from './dailyR';
import { sumsPerDay } from './dailyResults';
import { longestFall } from './drawdownDays';
import { maxDrawdownOf, runningTotals } from './equityCurve';
import { addExecution, type ExecutionStats, executionOf, newExecution } from './executionStats';
import { longestRun, runLength } from './longestRun';
import { addTo, meanCents, newMean } from './mean';
import { sumsPerPeriod } from './periodicResults';
import { annualPace, type RatioIssue, sharpeRatio, sortinoRatio } from './ratios';
import type { ValueFunction } from './valueFunction';

/** In the unit of the results where nothing else is said. */
export type DashboardStats = ExecutionStats & {
  trades: number;
  /**
   * The part of the days with trades that ended in a gain, from 0 to 1; null without such days.
   */
  dayWinRate: number | null;
  averageDaily: number | null;
  averageR: number | null;
  /** How many of the trades have an R. */
  withRisk: number;
  /**
   * Null when no trade has an R, whereas 0 means that the R curve never fell.
   */
  maxDrawdownR: number | null;
  maxDrawdownDays: number;
  maxConsecutiveWins: number;
  maxConsecutiveLosses: number;
  /** Of the R per day, whatever the unit. */
  sharpe: number | null;
  sharpeIssue: RatioIssue | null;
  sortino: number | null;
  sortinoIssue: RatioIssue | null;
  ratioDays: number;
  /** A year's result at this pace, against the largest drawdown. */
  calmar: number | null;
  /**
   * The final running result divided by the largest drawdown; null when there was no fall.
   */
  recoveryFactor: number | null;
  averageTradesPerDay: number | null;
};

/** What the figures of days and runs read of a trade. */
type Row = { exitTime: string; day: string; result: number; kind: Outcome; r: number | null };

export function dashboardStats(
  trades: readonly StoredTrade[],
  rMode: RMode,
  value: ValueFunction = netPnl,
): DashboardStats {
  // With a long journal, going through the trades again for each figure would take most of the time.
  const execution = newExecution();
  const meanR = newMean();
  const rows = trades.map((trade): Row => {
    // The outcome is taken from the trade itself, not from `value`, so the runs of wins and losses
    // do not change with the unit.
    const kind = outcome(trade);
    const r = rValue(trade, rMode);
    addExecution(execution, trade, kind);
    addTo(meanR, r);
    return { exitTime: trade.exitTime, day: entryDay(trade), result: value(trade), kind, r };
  });
  // The pace is only an input for `calmar`, so it is split off before the day figures are spread
  // into the result.
  const { pace, ...days } = dayStats(rows);
  return {
    trades: trades.length,
    averageR: meanCents(meanR),
    withRisk: meanR.count,
    ...days,
    ...curveStats(byExitTime(rows), pace),
    ...executionOf(execution),
  };
}

function dayStats(rows: readonly Row[]) {
  const periods = sumsPerPeriod(rows);
  const consistency = consistencyOf(sumsPerDay(rows));
  const daily = rPerDay(rows);
  // Without any R there are no values to measure, and the issue found by `rPerDay` is passed on as
  // the reason.
  const sharpe = daily.values ? sharpeRatio(daily.values) : { value: null, issue: daily.issue };
  const sortino = daily.values ? sortinoRatio(daily.values) : { value: null, issue: daily.issue };
  return {
    dayWinRate: consistency.days === 0 ? null : consistency.winningDays / consistency.days,
    averageDaily: consistency.averageDay,
    averageTradesPerDay: consistency.days === 0 ? null : rows.length / consistency.days,
    sharpe: sharpe.value,
    sharpeIssue: sharpe.issue,
    sortino: sortino.value,
    sortinoIssue: sortino.issue,
    ratioDays: periods.length,
    pace: annualPace(periods),
  };
}

/**
 * The rows must come in exit order: the same results in another order give other highs, falls and
 * runs.
 */
function curveStats(inExitOrder: readonly Row[], pace: number | null) {
  const totals = runningTotals(inExitOrder.map(({ result }) => result));
  // Trades without an R are left out, so this curve can have fewer points than that of the
  // results.
  const rs = inExitOrder.map(({ r }) => r).filter((r) => r !== null);
  const fall = maxDrawdownOf(totals);
  return {
    maxDrawdownR: rs.length === 0 ? null : maxDrawdownOf(runningTotals(rs)),
    maxDrawdownDays: longestFall(inExitOrder, totals),
    maxConsecutiveWins: runLength(longestRun(inExitOrder, ({ kind }) => kind === 'win')),
    maxConsecutiveLosses: runLength(longestRun(inExitOrder, ({ kind }) => kind === 'loss')),
    calmar: pace === null || fall === 0 ? null : pace / fall,
    recoveryFactor: fall === 0 ? null : (totals.at(-1) ?? 0) / fall,
  };
}

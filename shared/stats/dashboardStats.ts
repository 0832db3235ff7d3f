import { netPnl, type Outcome, outcome, type RMode, rValue } from '../risk';
import type { StoredTrade } from '../trade';
import { entryDay } from '../tradingDay';
import { averageCents } from './average';
import { byExitTime } from './byExitTime';
import { consistencyOf } from './consistencyStats';
import { rPerDay } from './dailyR';
import { sumsPerDay } from './dailyResults';
import { longestFall } from './drawdownDays';
import { maxDrawdownOf, runningTotals } from './equityCurve';
import { type ExecutionStats, executionStats } from './executionStats';
import { longestRun, runLength } from './longestRun';
import { sumsPerPeriod } from './periodicResults';
import { annualPace, type RatioIssue, sharpeRatio, sortinoRatio } from './ratios';
import type { ValueFunction } from './valueFunction';

/** In the unit of the results where nothing else is said. */
export type DashboardStats = ExecutionStats & {
  trades: number;
  dayWinRate: number | null;
  averageDaily: number | null;
  averageR: number | null;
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
  recoveryFactor: number | null;
  averageTradesPerDay: number | null;
};

/** What the figures read of the trades, one list for each. */
type Columns = { days: string[]; times: string[]; results: number[]; kinds: Outcome[]; rs: (number | null)[] };

export function dashboardStats(
  trades: readonly StoredTrade[],
  rMode: RMode,
  value: ValueFunction = netPnl,
): DashboardStats {
  const columns = readColumns(trades, rMode, value);
  return { trades: trades.length, ...dayStats(columns), ...curveStats(columns), ...executionStats(trades) };
}

/** In exit order. With a long journal, going through the trades again for each figure would take most of the time. */
function readColumns(trades: readonly StoredTrade[], rMode: RMode, value: ValueFunction): Columns {
  const days: string[] = [];
  const times: string[] = [];
  const kinds: Outcome[] = [];
  const rs: (number | null)[] = [];
  const results = byExitTime(trades).map((trade) => {
    days.push(entryDay(trade));
    times.push(trade.exitTime);
    kinds.push(outcome(trade));
    rs.push(rValue(trade, rMode));
    return value(trade);
  });
  return { days, times, results, kinds, rs };
}

function dayStats({ days, results, rs }: Columns) {
  const consistency = consistencyOf(sumsPerDay(days, results));
  const daily = rPerDay(days, rs);
  const sharpe = daily.values ? sharpeRatio(daily.values) : { value: null, issue: daily.issue };
  const sortino = daily.values ? sortinoRatio(daily.values) : { value: null, issue: daily.issue };
  return {
    dayWinRate: consistency.days === 0 ? null : consistency.winningDays / consistency.days,
    averageDaily: consistency.averageDay,
    averageTradesPerDay: consistency.days === 0 ? null : days.length / consistency.days,
    sharpe: sharpe.value,
    sharpeIssue: sharpe.issue,
    sortino: sortino.value,
    sortinoIssue: sortino.issue,
  };
}

function curveStats({ days, times, results, kinds, rs }: Columns) {
  const totals = runningTotals(results);
  const fall = maxDrawdownOf(totals);
  const periods = sumsPerPeriod(days, results);
  const pace = annualPace(periods);
  const known = rs.filter((r) => r !== null);
  return {
    averageR: averageCents(known),
    maxDrawdownR: known.length === 0 ? null : maxDrawdownOf(runningTotals(known)),
    maxDrawdownDays: longestFall(times, totals),
    maxConsecutiveWins: runLength(longestRun(kinds, (kind) => kind === 'win')),
    maxConsecutiveLosses: runLength(longestRun(kinds, (kind) => kind === 'loss')),
    ratioDays: periods.length,
    calmar: pace === null || fall === 0 ? null : pace / fall,
    recoveryFactor: fall === 0 ? null : (totals.at(-1) ?? 0) / fall,
  };
}

import { ticksPerContract } from '../contracts';
import { stoppedOut } from '../excursions';
import { exitNearPeak } from '../exitNearPeak';
import { roundCents } from '../money';
import { initialRisk, netPnl, outcome, type RMode, rValue, toR } from '../risk';
import type { StoredTrade } from '../trade';
import { average, averageCents, sumOf } from './average';
import { byExitTime } from './byExitTime';
import { consistencyStats } from './consistencyStats';
import { dailyR } from './dailyR';
import { drawdownDays } from './drawdownDays';
import { equityCurve, maxDrawdown } from './equityCurve';
import { periodicResults } from './periodicResults';
import { annualPace, type RatioIssue, sharpeRatio, sortinoRatio } from './ratios';
import { riskStats } from './riskStats';
import type { ValueFunction } from './valueFunction';

/** A mean over all trades, the winners and the losers, in dollars. */
export type GroupMeans = { all: number | null; winners: number | null; losers: number | null };

/** In the unit of the results where nothing else is said. */
export type DashboardStats = {
  trades: number;
  dayWinRate: number | null;
  /** In dollars. */
  commissions: number;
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
  openProfit: GroupMeans;
  openLoss: GroupMeans;
  averageWinnerTicks: number | null;
  averageLoserTicks: number | null;
  /** How much of the winners' best open profit was kept, before commission. */
  exitEfficiency: number | null;
  postExitTrades: number;
  /** In dollars. */
  postExitDollars: number | null;
  postExitR: number | null;
  exitsNearPeak: number | null;
  /** Followed trades that did not leave at their stop. */
  exitsChosen: number;
};

export function dashboardStats(
  trades: readonly StoredTrade[],
  rMode: RMode,
  value: ValueFunction = netPnl,
): DashboardStats {
  const consistency = consistencyStats(trades, value);
  return {
    trades: trades.length,
    dayWinRate: consistency.days === 0 ? null : consistency.winningDays / consistency.days,
    commissions: roundCents(sumOf(trades.map((trade) => trade.commission))),
    averageDaily: consistency.averageDay,
    averageTradesPerDay: consistency.days === 0 ? null : trades.length / consistency.days,
    ...curveStats(trades, value),
    ...rStats(trades, rMode),
    ...executionStats(trades),
    ...postExitStats(trades),
  };
}

function curveStats(trades: readonly StoredTrade[], value: ValueFunction) {
  // Put in order once; the figures below find the list sorted already.
  const ordered = byExitTime(trades);
  const curve = equityCurve(ordered, value);
  const net = curve.at(-1)?.cumulative ?? 0;
  const fall = maxDrawdown(curve);
  const days = periodicResults(trades, value);
  const pace = annualPace(days);
  const { maxConsecutiveWins, maxConsecutiveLosses } = riskStats(ordered, value);
  return {
    maxDrawdownDays: drawdownDays(ordered, value),
    maxConsecutiveWins,
    maxConsecutiveLosses,
    ratioDays: days.length,
    calmar: pace === null || fall === 0 ? null : pace / fall,
    recoveryFactor: fall === 0 ? null : net / fall,
  };
}

function rStats(trades: readonly StoredTrade[], rMode: RMode) {
  const found = new Map<StoredTrade, number>();
  for (const trade of trades) {
    const r = rValue(trade, rMode);
    if (r !== null) found.set(trade, r);
  }
  const daily = dailyR(trades, (trade) => found.get(trade) ?? null);
  const sharpe = daily.values ? sharpeRatio(daily.values) : { value: null, issue: daily.issue };
  const sortino = daily.values ? sortinoRatio(daily.values) : { value: null, issue: daily.issue };
  const curve = equityCurve([...found.keys()], (trade) => found.get(trade) ?? 0);
  return {
    averageR: averageCents([...found.values()]),
    maxDrawdownR: found.size === 0 ? null : maxDrawdown(curve),
    sharpe: sharpe.value,
    sharpeIssue: sharpe.issue,
    sortino: sortino.value,
    sortinoIssue: sortino.issue,
  };
}

function executionStats(trades: readonly StoredTrade[]) {
  const groups = { win: [] as StoredTrade[], loss: [] as StoredTrade[], breakeven: [] as StoredTrade[] };
  for (const trade of trades) groups[outcome(trade)].push(trade);
  const means = (of: (trade: StoredTrade) => number): GroupMeans => ({
    all: averageCents(trades.map(of)),
    winners: averageCents(groups.win.map(of)),
    losers: averageCents(groups.loss.map(of)),
  });
  const ticks = (group: readonly StoredTrade[]) => average(group.map(ticksPerContract).filter((t) => t !== null));
  const kept = groups.win
    .filter((trade) => trade.maxOpenProfit > 0)
    .map((trade) => trade.grossPnl / trade.maxOpenProfit);
  return {
    openProfit: means((trade) => trade.maxOpenProfit),
    openLoss: means((trade) => trade.maxOpenLoss),
    averageWinnerTicks: ticks(groups.win),
    averageLoserTicks: ticks(groups.loss),
    exitEfficiency: average(kept),
  };
}

function postExitStats(trades: readonly StoredTrade[]) {
  const followed = trades.flatMap((trade) => (trade.postExit ? [{ trade, after: trade.postExit }] : []));
  const chosen = followed.filter(({ trade }) => !stoppedOut(trade, trade.exitPrice, trade.stopPrice));
  const nearPeak = chosen.filter(({ trade, after }) => {
    const ticks = ticksPerContract(trade);
    return ticks !== null && exitNearPeak(ticks, after.ticks);
  });
  const inR = followed.map(({ trade, after }) => toR(after.dollars, initialRisk(trade)));
  return {
    postExitTrades: followed.length,
    postExitDollars: averageCents(followed.map(({ after }) => after.dollars)),
    postExitR: averageCents(inR.filter((r) => r !== null)),
    exitsNearPeak: chosen.length === 0 ? null : nearPeak.length / chosen.length,
    exitsChosen: chosen.length,
  };
}

import { ticksPerContract } from '../trades/contracts';
import { exitNearPeak } from '../trades/exitNearPeak';
import { initialRisk, type Outcome, toR } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import { addTo, type Mean, meanCents, meanOf, newMean } from './mean';

/** A mean over all trades, the winners and the losers, in dollars. */
type GroupMeans = { all: number | null; winners: number | null; losers: number | null };

/** What the trades cost, and how they were left: against their best and worst moments and what came after. */
export type ExecutionStats = {
  /** In dollars. */
  commissions: number;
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

/** The figures in the making: `addExecution` takes one trade after the other. */
type ExecutionSums = Record<Outcome | 'all', GroupSums> & {
  commissions: number;
  kept: Mean;
  afterDollars: Mean;
  afterR: Mean;
  chosen: number;
  nearPeak: number;
};

type GroupSums = { openProfit: Mean; openLoss: Mean; ticks: Mean };

export function newExecution(): ExecutionSums {
  return {
    all: newGroup(),
    win: newGroup(),
    loss: newGroup(),
    breakeven: newGroup(),
    commissions: 0,
    kept: newMean(),
    afterDollars: newMean(),
    afterR: newMean(),
    chosen: 0,
    nearPeak: 0,
  };
}

function newGroup(): GroupSums {
  return { openProfit: newMean(), openLoss: newMean(), ticks: newMean() };
}

export function addExecution(sums: ExecutionSums, trade: StoredTrade, kind: Outcome): void {
  const ticks = ticksPerContract(trade);
  sums.commissions += trade.commission;
  addToGroup(sums.all, trade, ticks);
  addToGroup(sums[kind], trade, ticks);
  if (kind === 'win' && trade.maxOpenProfit > 0) addTo(sums.kept, trade.grossPnl / trade.maxOpenProfit);

  if (!trade.postExit) return;
  addTo(sums.afterDollars, trade.postExit.dollars);
  addTo(sums.afterR, toR(trade.postExit.dollars, initialRisk(trade)));
  const isNearPeak = exitNearPeak(trade, trade.postExit);
  if (isNearPeak === null) return;
  sums.chosen += 1;
  if (isNearPeak) sums.nearPeak += 1;
}

function addToGroup(group: GroupSums, trade: StoredTrade, ticks: number | null): void {
  addTo(group.openProfit, trade.maxOpenProfit);
  addTo(group.openLoss, trade.maxOpenLoss);
  addTo(group.ticks, ticks);
}

export function executionOf(sums: ExecutionSums): ExecutionStats {
  const { all, win, loss } = sums;
  return {
    commissions: roundCents(sums.commissions),
    openProfit: {
      all: meanCents(all.openProfit),
      winners: meanCents(win.openProfit),
      losers: meanCents(loss.openProfit),
    },
    openLoss: { all: meanCents(all.openLoss), winners: meanCents(win.openLoss), losers: meanCents(loss.openLoss) },
    averageWinnerTicks: meanOf(win.ticks),
    averageLoserTicks: meanOf(loss.ticks),
    exitEfficiency: meanOf(sums.kept),
    postExitTrades: sums.afterDollars.count,
    postExitDollars: meanCents(sums.afterDollars),
    postExitR: meanCents(sums.afterR),
    exitsNearPeak: sums.chosen === 0 ? null : sums.nearPeak / sums.chosen,
    exitsChosen: sums.chosen,
  };
}

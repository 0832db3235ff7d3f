import { ticksPerContract } from '../contracts';
import { stoppedOut } from '../excursions';
import { exitNearPeak } from '../exitNearPeak';
import { roundCents } from '../money';
import { initialRisk, type Outcome, outcome, toR } from '../risk';
import type { StoredTrade } from '../trade';
import { addTo, type Mean, meanCents, meanOf, newMean } from './mean';

/** A mean over all trades, the winners and the losers, in dollars. */
export type GroupMeans = { all: number | null; winners: number | null; losers: number | null };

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

export function executionStats(trades: readonly StoredTrade[]): ExecutionStats {
  let commissions = 0;
  const openProfit = meansByOutcome();
  const openLoss = meansByOutcome();
  const ticks = meansByOutcome();
  const kept = newMean();
  const after = { dollars: newMean(), r: newMean(), chosen: 0, nearPeak: 0 };
  for (const trade of trades) {
    const kind = outcome(trade);
    commissions += trade.commission;
    const gained = ticksPerContract(trade);
    addTo(openProfit[kind], trade.maxOpenProfit);
    addTo(openLoss[kind], trade.maxOpenLoss);
    addTo(ticks[kind], gained);
    if (kind === 'win' && trade.maxOpenProfit > 0) addTo(kept, trade.grossPnl / trade.maxOpenProfit);

    if (!trade.postExit) continue;
    addTo(after.dollars, trade.postExit.dollars);
    addTo(after.r, toR(trade.postExit.dollars, initialRisk(trade)));
    if (stoppedOut(trade, trade.exitPrice, trade.stopPrice)) continue;
    after.chosen += 1;
    if (gained !== null && exitNearPeak(gained, trade.postExit.ticks)) after.nearPeak += 1;
  }
  return {
    commissions: roundCents(commissions),
    openProfit: groupMeans(openProfit),
    openLoss: groupMeans(openLoss),
    averageWinnerTicks: meanOf(ticks.win),
    averageLoserTicks: meanOf(ticks.loss),
    exitEfficiency: meanOf(kept),
    postExitTrades: after.dollars.count,
    postExitDollars: meanCents(after.dollars),
    postExitR: meanCents(after.r),
    exitsNearPeak: after.chosen === 0 ? null : after.nearPeak / after.chosen,
    exitsChosen: after.chosen,
  };
}

type MeansByOutcome = Record<Outcome, Mean>;

function meansByOutcome(): MeansByOutcome {
  return { win: newMean(), loss: newMean(), breakeven: newMean() };
}

function groupMeans({ win, loss, breakeven }: MeansByOutcome): GroupMeans {
  const all = {
    sum: win.sum + loss.sum + breakeven.sum,
    count: win.count + loss.count + breakeven.count,
  };
  return { all: meanCents(all), winners: meanCents(win), losers: meanCents(loss) };
}

/*
 * Finds the extremes, average excursions and longest runs of a list of trades. `outcome` decides
 * whether a trade was won or lost, and `value` only measures it, so the unit can change without
 * moving a trade to the other side.
 */
import { netPnl, outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { averageCents } from './average';
import { byExitTime } from './byExitTime';
import { longestRun, runLength } from './longestRun';
import type { ValueFunction } from './valueFunction';

export type RiskStats = {
  largestWinner: number | null;
  largestLoser: number | null;
  /** In dollars, whatever the unit of the results. */
  averageMae: number | null;
  averageMfe: number | null;
  maxConsecutiveWins: number;
  maxConsecutiveLosses: number;
};

export function riskStats(trades: readonly StoredTrade[], value: ValueFunction = netPnl): RiskStats {
  // Null and not 0 at the start: in gross R a trade that lost only its commission has a gain, and
  // as the only loser it must still be found.
  let largestWinner: number | null = null;
  let largestLoser: number | null = null;
  // One pass yields both the extremes and the outcomes. Only the runs need the order by exit time.
  const outcomes = byExitTime(trades).map((trade) => {
    const kind = outcome(trade);
    const result = value(trade);
    if (kind === 'win' && (largestWinner === null || result > largestWinner)) largestWinner = result;
    if (kind === 'loss' && (largestLoser === null || result < largestLoser)) largestLoser = result;
    return kind;
  });
  return {
    largestWinner,
    largestLoser,
    averageMae: averageCents(trades.map((trade) => trade.maxOpenLoss)),
    averageMfe: averageCents(trades.map((trade) => trade.maxOpenProfit)),
    maxConsecutiveWins: runLength(longestRun(outcomes, (kind) => kind === 'win')),
    maxConsecutiveLosses: runLength(longestRun(outcomes, (kind) => kind === 'loss')),
  };
}

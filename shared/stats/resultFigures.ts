import { type Outcome, outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import type { ValueFunction } from './valueFunction';

/** Trades by their outcome: how many there are, and what their values add up to. */
export type OutcomeSums = { counts: Record<Outcome, number>; sums: Record<Outcome, number> };

export type ResultFigures = {
  /** Of winners and losers alone; breakeven trades add nothing. */
  netPnl: number;
  /** Of the trades that were won or lost. */
  winRate: number | null;
  profitFactor: number | null;
  /** Per trade, breakeven trades counted. */
  expectancy: number | null;
};

/** Empty, to be filled. */
export function outcomeSums(): OutcomeSums {
  return { counts: { win: 0, loss: 0, breakeven: 0 }, sums: { win: 0, loss: 0, breakeven: 0 } };
}

export function sumsOf(trades: readonly StoredTrade[], value: ValueFunction): OutcomeSums {
  const { counts, sums } = outcomeSums();
  for (const trade of trades) {
    const kind = outcome(trade);
    counts[kind] += 1;
    sums[kind] += value(trade);
  }
  return { counts, sums };
}

export function resultFigures({ counts, sums }: OutcomeSums): ResultFigures {
  const netPnl = roundCents(sums.win + sums.loss);
  const decided = counts.win + counts.loss;
  const trades = decided + counts.breakeven;
  return {
    netPnl,
    winRate: decided === 0 ? null : counts.win / decided,
    // In gross R a trade that lost only its commission counts as lost and has a gain.
    profitFactor: sums.loss < 0 ? sums.win / -sums.loss : null,
    expectancy: trades === 0 ? null : netPnl / trades,
  };
}

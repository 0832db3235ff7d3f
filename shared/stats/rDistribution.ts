import { type RMode, rValue } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents, shownSign } from '../values/money';
import { average } from './average';

/** The width of a bar, and where the first begins and the last ends; the outermost take what lies beyond. */
const STEP = 0.5;
const LOWEST = -3;
const HIGHEST = 5;
const BINS = (HIGHEST - LOWEST) / STEP;

export type RBin = { from: number; to: number; count: number };

type RDistribution = {
  bins: RBin[];
  /** The trades that have a risk. */
  count: number;
  maxLoss: number | null;
  maxWin: number | null;
  averageWin: number | null;
  /** The average win as a multiple of the average loss. */
  winToLoss: number | null;
};

export function rDistribution(trades: readonly StoredTrade[], rMode: RMode): RDistribution {
  const rs = trades.map((trade) => rValue(trade, rMode)).filter((r) => r !== null);
  const bins = Array.from({ length: BINS }, (_, place): RBin => {
    const from = LOWEST + place * STEP;
    return { from, to: from + STEP, count: 0 };
  });
  for (const r of rs) {
    const bin = bins[Math.min(BINS - 1, Math.max(0, Math.floor((roundCents(r) - LOWEST) / STEP)))];
    if (bin) bin.count += 1;
  }
  const wins = rs.filter((r) => shownSign(r) > 0);
  const losses = rs.filter((r) => shownSign(r) < 0);
  const averageWin = average(wins);
  const averageLoss = average(losses);
  return {
    bins,
    count: rs.length,
    maxLoss: losses.length === 0 ? null : losses.reduce((a, b) => Math.min(a, b)),
    maxWin: wins.length === 0 ? null : wins.reduce((a, b) => Math.max(a, b)),
    averageWin,
    winToLoss: averageWin === null || averageLoss === null ? null : averageWin / -averageLoss,
  };
}

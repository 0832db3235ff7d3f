import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import { byExitTime } from './byExitTime';
import { runningTotals } from './equityCurve';
import type { ValueFunction } from './valueFunction';

type DrawdownStats = {
  /** The largest fall of the running result from a high. */
  max: number;
  /** That fall as a part of the balance at the high; null without a starting balance. */
  maxShare: number | null;
  /** The trades after the high, down to the lowest point. */
  maxTrades: StoredTrade[];
  /** How far the result stands below its high now. */
  current: number;
  currentShare: number | null;
  currentTrades: StoredTrade[];
};

export function drawdowns(trades: readonly StoredTrade[], start: number, value: ValueFunction = netPnl): DrawdownStats {
  const ordered = byExitTime(trades);
  // Only places are noted on the way: cutting the list at every new low costs seconds on a long falling curve.
  let peak = 0;
  let afterPeak = 0;
  let last = 0;
  let deepest = { fall: 0, peak: 0, from: 0, to: 0 };
  for (const [place, total] of runningTotals(ordered.map((trade) => value(trade))).entries()) {
    last = total;
    if (last >= peak) {
      peak = last;
      afterPeak = place + 1;
    }
    const fall = roundCents(peak - last);
    if (fall > deepest.fall) deepest = { fall, peak, from: afterPeak, to: place + 1 };
  }

  const current = roundCents(peak - last);
  const shareOf = (fall: number, high: number) => (start > 0 ? fall / (start + high) : null);
  return {
    max: deepest.fall,
    maxShare: shareOf(deepest.fall, deepest.peak),
    maxTrades: ordered.slice(deepest.from, deepest.to),
    current,
    currentShare: shareOf(current, peak),
    currentTrades: current > 0 ? ordered.slice(afterPeak) : [],
  };
}

import { outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';

/** Of the trades that were won or lost; null without any. */
export function winRate(trades: readonly StoredTrade[]): number | null {
  const counts = { win: 0, loss: 0, breakeven: 0 };
  for (const trade of trades) counts[outcome(trade)] += 1;
  const decided = counts.win + counts.loss;
  return decided === 0 ? null : counts.win / decided;
}

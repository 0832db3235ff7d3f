import { roundCents } from '../money';
import { netPnl } from '../risk';
import type { StoredTrade } from '../trade';
import { byExitTime } from './byExitTime';
import type { ValueFunction } from './valueFunction';

export type EquityPoint = { time: string; cumulative: number };

/** The running result after each trade, in exit order. */
export function equityCurve(trades: readonly StoredTrade[], value: ValueFunction = netPnl): EquityPoint[] {
  let cumulative = 0;
  return byExitTime(trades).map((trade) => {
    cumulative = roundCents(cumulative + value(trade));
    return { time: trade.exitTime, cumulative };
  });
}

/** The largest fall from a high; the account starts at 0, so opening losses count as a fall too. */
export function maxDrawdownOf(cumulative: readonly number[]): number {
  let peak = 0;
  let worst = 0;
  for (const value of cumulative) {
    if (value > peak) peak = value;
    else if (peak - value > worst) worst = peak - value;
  }
  return roundCents(worst);
}

export function maxDrawdown(curve: readonly EquityPoint[]): number {
  return maxDrawdownOf(curve.map((point) => point.cumulative));
}

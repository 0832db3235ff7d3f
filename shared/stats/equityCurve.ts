import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents, roundSum } from '../values/money';
import { byExitTime } from './byExitTime';
import type { ValueFunction } from './valueFunction';

export type EquityPoint = { time: string; cumulative: number };

/** The running result after each trade, in exit order. */
export function equityCurve(trades: readonly StoredTrade[], value: ValueFunction = netPnl): EquityPoint[] {
  const ordered = byExitTime(trades);
  const totals = runningTotals(ordered.map((trade) => value(trade)));
  return ordered.map((trade, place) => ({ time: trade.exitTime, cumulative: totals[place] ?? 0 }));
}

/** Each as it is shown, the sum behind them in full. */
export function runningTotals(results: readonly number[]): number[] {
  let total = 0;
  return results.map((result) => {
    total = roundSum(total + result);
    return roundCents(total);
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

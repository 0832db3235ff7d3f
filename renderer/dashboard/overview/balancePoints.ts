import { dailyResults } from '../../../shared/stats/dailyResults';
import { runningTotals } from '../../../shared/stats/equityCurve';
import type { ValueFunction } from '../../../shared/stats/valueFunction';
import { addMonths } from '../../../shared/time/months';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { BalanceBy } from '../../journal/balanceBy';

export type BalancePoint = {
  /** Its place among all points, from 1. */
  number: number;
  day: string;
  value: number;
  /** What the point stands after; null at the end of a day. */
  trade: StoredTrade | null;
};

/** The balance after each trade or day, from trades in exit order. */
export function balancePoints(
  trades: readonly StoredTrade[],
  by: BalanceBy,
  start: number,
  value: ValueFunction,
): BalancePoint[] {
  const steps =
    by === 'trade'
      ? trades.map((trade) => ({ day: trade.exitTime.slice(0, 10), result: value(trade), trade }))
      : dailyResults(trades, value).map((day) => ({ ...day, trade: null }));
  const totals = runningTotals(steps.map(({ result }) => result));
  return steps.map(({ day, trade }, place) => ({
    number: place + 1,
    day,
    value: start + (totals[place] ?? 0),
    trade,
  }));
}

/** The points of so many months back from the latest one. */
export function latestPoints(points: readonly BalancePoint[], months: number | null): readonly BalancePoint[] {
  const last = points.at(-1);
  if (months === null || !last) return points;
  const from = addMonths(last.day, -months);
  return points.filter(({ day }) => day > from);
}

/** The point with this number, as the chart places them; a place between two takes the nearer one. */
export function pointAt(points: readonly BalancePoint[], number: number): BalancePoint | undefined {
  return points[Math.round(number) - (points[0]?.number ?? 0)];
}

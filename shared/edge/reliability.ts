import type { StoredTrade } from '../trades/trade';
import type { Dimension } from './dimension';
import { daysSpanned, entryYear, yearsSpanned } from './spans';

/** Whether enough trades stand behind a group to act on it. */
export type Reliability = {
  reliable: boolean;
  /** Why a group isn't reliable: it has too few trades, or mostly those of one year. */
  thin?: 'fewTrades' | 'oneYear';
};

export function reliabilityOf(
  trades: readonly StoredTrade[],
  minTrades: number,
  dimensions: readonly Dimension[],
): Reliability {
  if (trades.length < minTrades) return { reliable: false, thin: 'fewTrades' };
  const isSeasonal = dimensions.some(({ seasonal }) => seasonal);
  return isSeasonal && yearsSpanned(trades.map(entryYear)) < 2
    ? { reliable: false, thin: 'oneYear' }
    : { reliable: true };
}

/** Set while the trades come from fewer weeks than their dimensions ask for. */
export function fewWeeksOf(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
): { weeks: number; needed: number } | undefined {
  const needed = Math.max(0, ...dimensions.map(({ minWeeks = 0 }) => minWeeks));
  if (needed === 0) return undefined;
  // Each day of a weekday lies in another week.
  const weeks = daysSpanned(trades);
  return weeks < needed ? { weeks, needed } : undefined;
}

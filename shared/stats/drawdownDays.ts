/*
 * Finds how long the running result stayed below a high, in calendar days between trading days.
 * Trades are put in exit order and summed up, and the walk over the totals remembers the latest
 * high and its time.
 */
import { daysBetween } from '../time/days';
import { tradingDayOf } from '../time/tradingDay';
import type { StoredTrade } from '../trades/trade';
import { byExitTime } from './byExitTime';
import { runningTotals } from './equityCurve';
import type { ValueFunction } from './valueFunction';

/** The longest time, in calendar days, from a high of the running result until it was back there, or until now. */
export function drawdownDays(trades: readonly StoredTrade[], value: ValueFunction): number {
  const ordered = byExitTime(trades);
  return longestFall(ordered, runningTotals(ordered.map((trade) => value(trade))));
}

/**
 * Both lists must be in the same order, as a total finds its time by place.
 */
export function longestFall(
  inExitOrder: readonly Pick<StoredTrade, 'exitTime'>[],
  cumulative: readonly number[],
): number {
  let peak = 0;
  // The starting high of 0 has no time of its own, so opening losses count from the first exit.
  let peakTime = inExitOrder[0]?.exitTime ?? '';
  let isBelow = false;
  let longest = 0;
  for (const [place, total] of cumulative.entries()) {
    // A total equal to the high ends the fall and moves the high's time forward.
    if (total < peak) {
      isBelow = true;
      continue;
    }
    const time = inExitOrder[place]?.exitTime ?? peakTime;
    if (isBelow) longest = Math.max(longest, daysApart(peakTime, time));
    isBelow = false;
    peak = total;
    peakTime = time;
  }
  // A fall that is still open is measured up to the last exit, not to today.
  return isBelow ? Math.max(longest, daysApart(peakTime, inExitOrder.at(-1)?.exitTime ?? peakTime)) : longest;
}

function daysApart(from: string, to: string): number {
  return daysBetween(tradingDayOf(from), tradingDayOf(to));
}

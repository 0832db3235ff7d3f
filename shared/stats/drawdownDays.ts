import { DAY_MS } from '../time/days';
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

export function longestFall(
  inExitOrder: readonly Pick<StoredTrade, 'exitTime'>[],
  cumulative: readonly number[],
): number {
  let peak = 0;
  let peakTime = inExitOrder[0]?.exitTime ?? '';
  let isBelow = false;
  let longest = 0;
  for (const [place, total] of cumulative.entries()) {
    if (total < peak) {
      isBelow = true;
      continue;
    }
    const time = inExitOrder[place]?.exitTime ?? peakTime;
    if (isBelow) longest = Math.max(longest, daysBetween(peakTime, time));
    isBelow = false;
    peak = total;
    peakTime = time;
  }
  return isBelow ? Math.max(longest, daysBetween(peakTime, inExitOrder.at(-1)?.exitTime ?? peakTime)) : longest;
}

function daysBetween(from: string, to: string): number {
  return Math.round((Date.parse(tradingDayOf(to)) - Date.parse(tradingDayOf(from))) / DAY_MS);
}

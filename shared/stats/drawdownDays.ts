import type { StoredTrade } from '../trade';
import { tradingDayOf } from '../tradingDay';
import { byExitTime } from './byExitTime';
import { runningTotals } from './equityCurve';
import type { ValueFunction } from './valueFunction';

const DAY_MS = 86_400_000;

/** The longest time, in calendar days, from a high of the running result until it was back there, or until now. */
export function drawdownDays(trades: readonly StoredTrade[], value: ValueFunction): number {
  const ordered = byExitTime(trades);
  return longestFall(
    ordered.map((trade) => trade.exitTime),
    runningTotals(ordered.map((trade) => value(trade))),
  );
}

export function longestFall(times: readonly string[], cumulative: readonly number[]): number {
  let peak = 0;
  let peakTime = times[0] ?? '';
  let isBelow = false;
  let longest = 0;
  let place = 0;
  for (const time of times) {
    const total = cumulative[place] ?? 0;
    place += 1;
    if (total < peak) {
      isBelow = true;
      continue;
    }
    if (isBelow) longest = Math.max(longest, daysBetween(peakTime, time));
    isBelow = false;
    peak = total;
    peakTime = time;
  }
  return isBelow ? Math.max(longest, daysBetween(peakTime, times.at(-1) ?? peakTime)) : longest;
}

function daysBetween(from: string, to: string): number {
  return Math.round((Date.parse(tradingDayOf(to)) - Date.parse(tradingDayOf(from))) / DAY_MS);
}

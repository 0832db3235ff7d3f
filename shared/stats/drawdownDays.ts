import { roundCents } from '../money';
import type { StoredTrade } from '../trade';
import { tradingDayOf } from '../tradingDay';
import { byExitTime } from './byExitTime';
import type { ValueFunction } from './valueFunction';

const DAY_MS = 86_400_000;

/** The longest time, in calendar days, from a high of the running result until it was back there, or until now. */
export function drawdownDays(trades: readonly StoredTrade[], value: ValueFunction): number {
  let sum = 0;
  let peak = 0;
  let peakDay = '';
  let day = '';
  let isBelow = false;
  let longest = 0;
  for (const trade of byExitTime(trades)) {
    sum = roundCents(sum + value(trade));
    day = tradingDayOf(trade.exitTime);
    peakDay ||= day;
    if (sum < peak) {
      isBelow = true;
      continue;
    }
    if (isBelow) longest = Math.max(longest, daysBetween(peakDay, day));
    isBelow = false;
    peak = sum;
    peakDay = day;
  }
  return isBelow ? Math.max(longest, daysBetween(peakDay, day)) : longest;
}

function daysBetween(from: string, to: string): number {
  return Math.round((Date.parse(to) - Date.parse(from)) / DAY_MS);
}

import { placesOfDay, type SimDays } from '../days/simDays';

/**
 * How each day of a pool goes from its open, in whole cents: the result at the close, and the lowest point, open losses
 * included (0 or less). Whole numbers add up without noise, so falls can be compared with a limit as they are.
 */
export type DayLog = { closes: Float64Array; lows: Float64Array };

export function dayLog(days: SimDays): DayLog {
  const log = { closes: new Float64Array(days.ends.length), lows: new Float64Array(days.ends.length) };
  for (let day = 0; day < days.ends.length; day += 1) {
    const { from, to } = placesOfDay(days, day);
    let close = 0;
    let low = 0;
    for (let place = from; place < to; place += 1) {
      low = Math.min(low, close + toCents(days.mae[place] ?? 0));
      close += toCents(days.net[place] ?? 0);
      low = Math.min(low, close);
    }
    log.closes[day] = close;
    log.lows[day] = low;
  }
  return log;
}

export function toCents(amount: number): number {
  return Math.round(amount * 100);
}

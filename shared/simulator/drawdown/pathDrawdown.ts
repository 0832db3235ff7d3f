import { type DayLog, toCents } from './dayLog';

/** Money amounts to watch; null is not watched. */
export type DrawdownThresholds = {
  /** A fall from the day's open. */
  daily: number | null;
  /** A fall from the highest close. */
  max: number | null;
};

/**
 * The deepest falls of one path in money, 0 when there is none. A touch is reaching a threshold at any point of a day,
 * open losses included; a breach is a close at or past it.
 */
export type DrawdownFigures = {
  maxDrawdown: number;
  maxDrawdownIntraday: number;
  worstDay: number;
  worstDayIntraday: number;
  /** Days. */
  dailyTouches: number;
  dailyBreaches: number;
  /** The first such day, counted from 1. */
  maxTouchDay: number | null;
  maxBreachDay: number | null;
};

/** Walks the days in that order; the same day may come more than once. */
export function pathDrawdown(
  { closes, lows }: DayLog,
  thresholds: DrawdownThresholds,
  order: ArrayLike<number> = closes.map((_, day) => day),
): DrawdownFigures {
  const daily = thresholds.daily === null ? Number.POSITIVE_INFINITY : toCents(thresholds.daily);
  const max = thresholds.max === null ? Number.POSITIVE_INFINITY : toCents(thresholds.max);
  // Below the highest close before the day; the start counts as one.
  let below = 0;
  let fall = 0;
  let fallToLow = 0;
  let worst = 0;
  let worstLow = 0;
  let dailyTouches = 0;
  let dailyBreaches = 0;
  let maxTouchDay: number | null = null;
  let maxBreachDay: number | null = null;
  for (let place = 0; place < order.length; place += 1) {
    const day = order[place] ?? 0;
    const lost = -(closes[day] ?? 0);
    const lostAtLow = -(lows[day] ?? 0);
    if (lostAtLow > worstLow) worstLow = lostAtLow;
    if (lost > worst) worst = lost;
    if (lostAtLow >= daily) {
      dailyTouches += 1;
      if (lost >= daily) dailyBreaches += 1;
    }
    if (below + lostAtLow > fallToLow) {
      fallToLow = below + lostAtLow;
      if (fallToLow >= max) maxTouchDay ??= place + 1;
    }
    below += lost;
    if (below > fall) {
      fall = below;
      if (fall >= max) maxBreachDay ??= place + 1;
    }
    below = (below + Math.abs(below)) / 2;
  }
  return {
    maxDrawdown: fall / 100,
    maxDrawdownIntraday: fallToLow / 100,
    worstDay: worst / 100,
    worstDayIntraday: worstLow / 100,
    dailyTouches,
    dailyBreaches,
    maxTouchDay,
    maxBreachDay,
  };
}

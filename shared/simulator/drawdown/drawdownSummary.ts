/*
 * Projects falls by drawing days with replacement and walking each drawn path with pathDrawdown.
 * The days are reduced once to a log in whole cents, which the runs share. Their figures are then
 * gathered into spreads, shares of runs and rates per 100 days. A given seed repeats the same
 * projection.
 */
import { sumOf } from '../../stats/average';
import { percentile } from '../../values/percentile';
import { seededRandom } from '../../values/seededRandom';
import type { SimDays } from '../days/simDays';
import { dayLog } from './dayLog';
import { drawDays } from './drawDays';
import { type DrawdownFigures, type DrawdownThresholds, pathDrawdown } from './pathDrawdown';
import { type SpreadFigures, spread } from './spread';

type ProjectionOptions = {
  runs: number;
  seed: number;
  /** Days in each run. */
  horizon: number;
};

type Reached = {
  /** Shares of the runs. */
  touchedRuns: number;
  breachedRuns: number;
};

export type DrawdownProjection = {
  runs: number;
  days: number;
  maxDrawdown: SpreadFigures;
  maxDrawdownIntraday: SpreadFigures;
  worstDay: SpreadFigures;
  worstDayIntraday: SpreadFigures;
  /** Null when the threshold is not watched. */
  daily: (Reached & { touchesPer100: number; breachesPer100: number }) | null;
  /** The median day is null when no run breached. */
  max: (Reached & { medianBreachDay: number | null }) | null;
};

/** How deep the balance falls when the days come again in a random order; null without days or runs. */
export function drawdownSummary(
  days: SimDays,
  thresholds: DrawdownThresholds,
  { runs, seed, horizon }: ProjectionOptions,
): DrawdownProjection | null {
  const count = days.ends.length;
  // Past this point there is a day to draw and a run to divide by.
  if (count === 0 || runs < 1 || horizon < 1) return null;
  const log = dayLog(days);
  // One generator serves all runs in turn; seeding it anew for each would make them identical.
  const random = seededRandom(seed);
  // One list is refilled for each run. That works because pathDrawdown finishes with it before the
  // next draw and returns only numbers and nulls.
  const drawn = new Uint32Array(horizon);
  const paths = Array.from({ length: runs }, () => pathDrawdown(log, thresholds, drawDays(drawn, count, random)));

  const spreadOf = (figure: (path: DrawdownFigures) => number) => spread(paths.map(figure));
  // A share from 0 to 1: 50 of 200 runs give 0.25.
  const shareOf = (test: (path: DrawdownFigures) => boolean) => paths.filter(test).length / runs;
  // Counts days over all runs together, so 200 runs of 30 days are divided by 6,000.
  const per100 = (figure: (path: DrawdownFigures) => number) => ratePer100(sumOf(paths.map(figure)), runs * horizon);
  return {
    runs,
    days: horizon,
    maxDrawdown: spreadOf((path) => path.maxDrawdown),
    maxDrawdownIntraday: spreadOf((path) => path.maxDrawdownIntraday),
    worstDay: spreadOf((path) => path.worstDay),
    worstDayIntraday: spreadOf((path) => path.worstDayIntraday),
    daily:
      thresholds.daily === null
        ? null
        : {
            touchedRuns: shareOf((path) => path.dailyTouches > 0),
            breachedRuns: shareOf((path) => path.dailyBreaches > 0),
            touchesPer100: per100((path) => path.dailyTouches),
            breachesPer100: per100((path) => path.dailyBreaches),
          },
    max:
      thresholds.max === null
        ? null
        : {
            touchedRuns: shareOf((path) => path.maxTouchDay !== null),
            breachedRuns: shareOf((path) => path.maxBreachDay !== null),
            medianBreachDay: medianDay(paths.map((path) => path.maxBreachDay).filter((day) => day !== null)),
          },
  };
}

/** To one decimal; 0 without days. */
export function ratePer100(count: number, days: number): number {
  // Multiplying by 1000 before rounding keeps the decimal: 1 day in 3 gives 333, then 33.3.
  return days === 0 ? 0 : Math.round((count / days) * 1000) / 10;
}

/**
 * Takes only the runs that breached, so it tells when a breach comes, not how likely it is.
 */
function medianDay(days: readonly number[]): number | null {
  // Without the comparison numbers would sort as text, with day 10 before day 9.
  const sorted = days.toSorted((a, b) => a - b);
  return days.length === 0 ? null : Math.round(percentile(sorted, 0.5));
}

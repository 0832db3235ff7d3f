/*
 * Tests the drawdown figures in three stages: pathDrawdown over one path in its own order,
 * drawdownSummary over many random paths, and drawdownRows, which turns both into text. Amounts
 * are small enough to follow by hand.
 */
import { expect, it } from 'vitest';
import { simDays } from '../days/testDays';
import { dayLog } from './dayLog';
import { drawdownRows } from './drawdownRows';
import { drawdownSummary } from './drawdownSummary';
import { type DrawdownThresholds, pathDrawdown } from './pathDrawdown';

const unwatched: DrawdownThresholds = { daily: null, max: null };

// In the third case the day stands at -250.30 and dips by 749.70, exactly 1,000 down, which
// touches but doesn't breach. In the last, day 3 opens 40 below the high and dips 60, a touch of
// 100; day 5 opens 20 below and closes 80 down, the breach.
it.each([
  {
    name: 'a fall that the next day makes good in part',
    days: simDays([{ net: -30, mae: -50 }], [20]),
    expected: { maxDrawdown: 30, maxDrawdownIntraday: 50, worstDay: 30, worstDayIntraday: 50 },
  },
  {
    name: 'a rise, whose open profit is no high',
    days: simDays([{ net: 10, mfe: 500 }], [5]),
    expected: { maxDrawdown: 0, maxDrawdownIntraday: 0, worstDay: 0, maxTouchDay: null },
  },
  {
    name: 'open losses of exactly the daily limit, in odd cents',
    days: simDays([10.1], [-250.3, { net: 50, mae: -749.7 }]),
    thresholds: { daily: 1000, max: null },
    expected: { dailyTouches: 1, dailyBreaches: 0, worstDay: 200.3 },
  },
  {
    name: 'a touch days before the breach',
    days: simDays([100], [-40], [{ net: -10, mae: -60 }], [30], [-80], [-200]),
    thresholds: { daily: 80, max: 100 },
    expected: { maxTouchDay: 3, maxBreachDay: 5, dailyTouches: 2, dailyBreaches: 2 },
  },
])('measures $name', ({ days, thresholds = unwatched, expected }) => {
  expect(pathDrawdown(dayLog(days), thresholds)).toMatchObject(expected);
});

it('projects the falls, whatever thresholds are watched', () => {
  const days = simDays([100], [-50, { net: 20, mae: -90 }], [-120], [60]);
  const options = { runs: 200, seed: 7, horizon: 30 };
  const { daily, max, ...falls } = drawdownSummary(days, { daily: 120, max: 300 }, options) ?? {};
  // The same seed has to draw the same days, so watching thresholds may not change the falls.
  expect(drawdownSummary(structuredClone(days), unwatched, options)).toEqual({ ...falls, daily: null, max: null });
  // A day in four closes 120 down, another comes down to -140.
  expect(daily?.breachesPer100).toBeCloseTo(25, -1);
  // Both losing days touch 120, hence half of them. A precision of -1 allows a difference of less
  // than 5.
  expect(daily?.touchesPer100).toBeCloseTo(50, -1);
  expect(max?.touchedRuns).toBeGreaterThanOrEqual(max?.breachedRuns ?? 1);
});

it('names no median day when no run breaches, and nothing without days', () => {
  const options = { runs: 1, seed: 7, horizon: 5 };
  // Five days of -1 fall by 5 in all, just short of 6.
  expect(drawdownSummary(simDays([-1]), { daily: null, max: 6 }, options)?.max).toEqual({
    touchedRuns: 0,
    breachedRuns: 0,
    medianBreachDay: null,
  });
  expect(drawdownSummary(simDays(), unwatched, options)).toBeNull();
});

it('writes lines for the thresholds that are watched', () => {
  const days = simDays([-100], [50], [-80], [10]);
  const rowsWith = (thresholds: DrawdownThresholds) => {
    // One run is enough, as only the record column is compared and the draws don't enter it.
    const projection = drawdownSummary(days, thresholds, { runs: 1, seed: 7, horizon: 4 });
    return projection ? drawdownRows(pathDrawdown(dayLog(days), thresholds), 4, projection) : [];
  };
  // The closes add up to -100, -50, -130 and -120, so the largest fall is 130 and the worst day
  // 100.
  expect(rowsWith(unwatched).map(({ record }) => record)).toEqual(['$130.00', '$130.00', '$100.00', '$100.00']);
  expect(
    rowsWith({ daily: 80, max: 120 })
      .slice(4)
      .map(({ record }) => record),
  ).toEqual(['2 days (50 per 100)', '2 days (50 per 100)', 'Yes, on day 3', 'Yes, on day 3']);
});

/*
 * Checks the daily ratios against numbers worked out by hand. Expected ratios are written per day
 * and scaled by `YEAR`, while lists without a ratio are checked by their `issue`. One test feeds
 * the days of `rPerDay` to both ratios, which follows rounding noise from single trades to the
 * issue.
 */
import { expect, it } from 'vitest';
import { rPerDay } from './dailyR';
import { annualPace, rewardToRisk, sharpeRatio, sortinoRatio } from './ratios';

/**
 * Worked out again instead of importing `PERIODS_PER_YEAR`, so that a changed constant fails here.
 */
const YEAR = Math.sqrt((365.25 * 5) / 7);

// In the first case the mean is 2/3 and the squares are 16/9 + 1/9 + 25/9 = 14/3, over 3 - 1 days
// 7/3. The shortfall of 1 is divided by all three days.
it.each([
  { returns: [2, 1, -1], flatDays: 0, sharpe: 2 / 3 / Math.sqrt(7 / 3), sortino: 2 / 3 / Math.sqrt(1 / 3) },
  { returns: [1, -1], flatDays: 0, sharpe: 0, sortino: 0 },
  // Mean 1/4; squares 2.75² + 2.25² + 2 × 0.25² = 12.75; shortfall 4
  { returns: [3, -2], flatDays: 2, sharpe: 0.25 / Math.sqrt(12.75 / 3), sortino: 0.25 / Math.sqrt(4 / 4) },
])('rates the days $returns and $flatDays flat ones', ({ returns, flatDays, sharpe, sortino }) => {
  expect(sharpeRatio(returns, flatDays)).toEqual({ value: expect.closeTo(sharpe * YEAR, 10), issue: null });
  expect(sortinoRatio(returns, flatDays)).toEqual({ value: expect.closeTo(sortino * YEAR, 10), issue: null });
});

it.each([
  { name: 'a single day', returns: [1], sharpe: 'fewDays', sortino: 'fewDays' },
  { name: 'equal days', returns: [0.1, 0.1, 0.1], sharpe: 'noVariation', sortino: 'noLosses' },
])('says why $name has no ratio', ({ returns, sharpe, sortino }) => {
  expect([sharpeRatio(returns).issue, sortinoRatio(returns).issue]).toEqual([sharpe, sortino]);
});

it('leaves out days whose trades have no risk, and counts days without trades as 0', () => {
  const on = (day: number, r: number | null) => ({ day: `2025-03-0${day}`, r });
  // Monday 1.5, Tuesday no risk, Wednesday no trade, Thursday 2 and none
  const trades = [on(3, 1.5), on(4, null), on(6, 2), on(6, null)];
  expect(rPerDay(trades).values).toEqual([1.5, 0, 2]);
  expect(rPerDay([on(3, null)]).issue).toBe('noRisk');
});

it('sees neither a loss nor a spread in thirds that come to the same', () => {
  const third = 0.333333;
  // The trades of the first two days add up to -0.000001 and the third day to 0: squares of about
  // 1e-12, well below `NOISE_FLOOR`.
  const days = [[third, third, -0.666667], [third, third, third, -1], [0]].flatMap((results, place) =>
    results.map((r) => ({ day: `2025-03-0${place + 3}`, r })),
  );
  const values = rPerDay(days).values ?? [];
  expect([sharpeRatio(values).issue, sortinoRatio(values).issue]).toEqual(['noVariation', 'noLosses']);
  expect(sharpeRatio([1, 3 * third]).issue).toBe('noVariation');
});

it.each([
  [[10, -5, -15], 1], // 10 / 10
  [[-5], 0],
  [[10, 0], Number.POSITIVE_INFINITY],
  [[0], null],
])('weighs gains against losses of %j', (results, expected) => expect(rewardToRisk(results)).toBe(expected));

// The mean of 100 exists, but one day is below `MIN_OBSERVATIONS`.
it('tells no yearly pace from one day', () => {
  expect(annualPace([{ result: 100 }])).toBeNull();
});

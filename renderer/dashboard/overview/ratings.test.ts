/*
 * Checks when a ratio gets a rating: enough days, enough trades with an R where that matters, and
 * a value.
 */
import { expect, it } from 'vitest';
import { rateRatio } from './ratings';

// With 90 of 100, 10 × 10 is not over 100, so it is rated; with 89, 110 is.
it.each([
  { ratio: 'sharpe', value: 1.5, days: 60, withRisk: 90, rating: 'good' },
  { ratio: 'sharpe', value: 1.5, days: 60, withRisk: 89, rating: null },
  { ratio: 'calmar', value: 0.4, days: 60, withRisk: 0, rating: 'poor' },
  { ratio: 'calmar', value: 2, days: 59, withRisk: 100, rating: null },
  { ratio: 'sortino', value: null, days: 60, withRisk: 100, rating: null },
] as const)('rates a $ratio of $value over $days days, $withRisk of 100 trades with an R: $rating', (one) => {
  expect(rateRatio(one.ratio, one.value, { trades: 100, ...one }).rating).toBe(one.rating);
});

/*
 * Checks the exact flip point of the help tip: 844 + 340 equals 1200 - 16, which still fits.
 */
import { expect, it } from 'vitest';
import { opensToTheLeft } from './MoreInfo';

it.each([
  { left: 900, toTheLeft: true }, // 900 + 340 > 1200 - 16
  { left: 844, toTheLeft: false },
  { left: 800, toTheLeft: false },
])('in a window of 1200 pixels a mark at $left', ({ left, toTheLeft }) => {
  expect(opensToTheLeft(left, 1200)).toBe(toTheLeft);
});

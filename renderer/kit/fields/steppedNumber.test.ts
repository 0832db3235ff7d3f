/*
 * Checks where an arrow key leads from numbers on a step, between two steps and at the limits.
 */
import { expect, it } from 'vitest';
import { steppedNumber } from './steppedNumber';

// 2010 is 40.2 steps of 50: up goes to step 41, down to step 40. 0 lies one step below a least of
// 5, so up lands on 5.
it.each([
  { from: 2000, key: 'ArrowUp', steps: { step: 50 }, to: 2050 },
  { from: 2010, key: 'ArrowUp', steps: { step: 50 }, to: 2050 }, // on to the next whole step
  { from: 2010, key: 'ArrowDown', steps: { step: 50 }, to: 2000 },
  { from: 0, key: 'ArrowDown', steps: { step: 50 }, to: 0 },
  { from: 0, key: 'ArrowUp', steps: { step: 5, min: 5, max: 95 }, to: 5 }, // an empty field
  { from: 95, key: 'ArrowUp', steps: { step: 5, min: 5, max: 95 }, to: 95 },
  { from: 0.15, key: 'ArrowUp', steps: { step: 0.05, min: 0.05 }, to: 0.2 }, // not 0.15000000000000002 once more
  { from: 0.3, key: 'ArrowDown', steps: { step: 0.1 }, to: 0.2 },
] as const)('$key leads from $from to $to', ({ from, key, steps, to }) => {
  expect(steppedNumber(from, key, steps)).toBe(to);
});

/*
 * Checks the round bucket widths and which bucket a value on a boundary falls into.
 */
import { expect, it } from 'vitest';
import { distributionOf, roundStep } from './distributionOf';

// For 2100 the power is 1000 and the first factor that reaches it is 2.5; for 6.25 even 5 is too
// small, which leaves 10.
it.each([
  [6.25, 10],
  [0.001, 0.01],
  [0.022, 0.03], // 0.025 in cents
  [1000, 1000],
  [2100, 2500],
])('rounds a step of %d up to %d', (raw, step) => expect(roundStep(raw)).toBe(step));

it('puts a value on a boundary into the upper bucket', () => {
  // (1.2 - 0.3) / 9 = 0.1; 0.3 / 0.1 and 0.6 / 0.1 fall just short of 3 and 6 in floating point
  const buckets = distributionOf([0.3, 0.6, 0.7, 1.2], (value) => value, 9);
  // Buckets number 3 to 12 are made, both ends included: one more than the target of 9.
  expect(buckets).toHaveLength(10);
  expect(buckets.filter(({ items }) => items.length > 0)).toEqual([
    { from: 0.3, to: 0.4, items: [0.3] },
    { from: 0.6, to: 0.7, items: [0.6] },
    { from: 0.7, to: 0.8, items: [0.7] },
    { from: 1.2, to: 1.3, items: [1.2] },
  ]);
});

it('needs one bucket for equal values and none for no values', () => {
  expect(distributionOf([5, 5], (value) => value)).toEqual([{ from: 5, to: 5.01, items: [5, 5] }]);
  expect(distributionOf([], Number)).toEqual([]);
});

/*
 * Checks the bounds that a range reports: one number where whole values have a range each,
 * otherwise both edges. Six ranges are asked for in every case, and ranges that stay empty between
 * the values are listed too.
 */
import { expect, it } from 'vitest';
import { valueRanges } from './valueRanges';

it.each([
  {
    name: 'a number by itself where whole numbers are a range each',
    values: [-1, 0, 2],
    bounds: [[-1], [0], [1], [2]],
  },
  { name: 'no halves of whole numbers', values: [1, 3], bounds: [[1], [2], [3]] }, // (3 - 1) / 6 would be 0.5
  { name: 'both bounds of wider ranges', values: [0, 8], bounds: [0, 2, 4, 6, 8].map((from) => [from, from + 2]) },
  {
    name: 'both bounds where any value is a fraction',
    values: [1, 2, 6.5],
    bounds: [1, 2, 3, 4, 5, 6].map((from) => [from, from + 1]),
  },
])('names $name', ({ values, bounds }) =>
  expect(valueRanges(values, Number, 6).map((range) => range.bounds)).toEqual(bounds),
);

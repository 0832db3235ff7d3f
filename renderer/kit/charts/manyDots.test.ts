/*
 * Checks the way back from a series' index to the given dots.
 */
import { expect, it } from 'vitest';
import { manyDots } from './manyDots';

it('leads from a drawn dot back to the one it was made from', () => {
  // Zero counts as a gain, so dots 0, 2 and 4 form the first series.
  const dots = manyDots([10, -5, 0, -1, 7].map((y, x) => ({ x, y })));
  const indexes = [0, 1].map((series) => [0, 1, 2].map((index) => dots.indexOf(index, series)));
  expect(indexes).toEqual([
    [0, 2, 4],
    [1, 3, undefined],
  ]);
  expect(dots.indexOf(0, 2)).toBeUndefined();
});

import { expect, it } from 'vitest';
import { seededRandom } from './seededRandom';

// Simulations kept in pictures and notes must come out again: the sequence may never change.
it.each([
  [1, [0.6270739405881613, 0.002735721180215478, 0.5274470399599522]],
  [20260105, [0.49561649770475924, 0.19239253317937255, 0.20458355662412941]],
  [2 ** 32 + 1, [0.6270739405881613, 0.002735721180215478, 0.5274470399599522]],
])('draws the known sequence of seed %i', (seed, expected) => {
  const random = seededRandom(seed);
  expect(expected.map(() => random())).toEqual(expected);
});

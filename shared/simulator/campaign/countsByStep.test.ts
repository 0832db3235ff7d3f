/*
 * Counts lists by value, joins the counts into at most four bars and compares their ends and
 * counts.
 */
import { expect, it } from 'vitest';
import { countsByStep } from './countsByStep';
import { countsByValue } from './countsByValue';

// From 3 to 14, steps of 2 span 7 - 2 = 5, too many; steps of 5 span 3 - 1 = 2.
it.each([
  {
    name: 'keeps a bar for each number while they are few',
    values: [3, 5, 5],
    bars: [
      [3, 3, 1],
      [4, 4, 0],
      [5, 5, 2],
    ],
  },
  {
    name: 'puts a long range together in round steps',
    values: [3, 5, 6, 14], // twelve numbers are four steps of 5 at most
    bars: [
      [1, 5, 2],
      [6, 10, 1],
      [11, 15, 1],
    ],
  },
  { name: 'draws nothing of nothing', values: [], bars: [] },
])('$name', ({ values, bars }) =>
  expect(countsByStep(countsByValue(values), 4).map(({ from, to, count }) => [from, to, count])).toEqual(bars),
);

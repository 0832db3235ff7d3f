/*
 * Checks which round counts get a label in a given view.
 */
import { expect, it } from 'vitest';
import { countLabels } from './countLabels';

it.each([
  { name: 'a line of 346 trades', from: 0, to: 345, numbers: [50, 100, 150, 200, 250, 300] },
  { name: 'a few trades', from: -0.5, to: 3.5, numbers: [1, 2, 3, 4] },
  { name: 'never half a trade', from: 0, to: 19, numbers: [5, 10, 15, 20] }, // 19 / 8 would be steps of 2.5
  { name: 'a view inside it', from: 99, to: 148.6, numbers: [100, 110, 120, 130, 140] },
  { name: 'nothing beside it', from: -30, to: -5, numbers: [] },
])('counts $name', ({ from, to, numbers }) => {
  // Places start at 0 and counts at 1: for 346 trades the first label stands at place 49 and reads
  // 50.
  expect(countLabels(from, to).customValues.map((place) => place + 1)).toEqual(numbers);
});

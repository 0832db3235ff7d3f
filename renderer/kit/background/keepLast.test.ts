/*
 * Counts how often the work really runs, beside checking its answers.
 */
import { expect, it } from 'vitest';
import { atOnce } from '../../../shared/values/inParts';
import { keepLast } from './keepLast';

it('works out anew only what has other inputs, or was given up half-way', () => {
  const worked: string[] = [];
  const sizeOf = keepLast(function* (list: readonly number[], unit: string) {
    worked.push(unit);
    yield;
    return `${list.length} ${unit}`;
  });
  const list = [1, 2];
  // Stops at the `yield`, so this run is counted but leaves no result to keep.
  sizeOf(list, 'R').next();
  expect([atOnce(sizeOf(list, 'R')), atOnce(sizeOf(list, 'R')), atOnce(sizeOf([1], 'R'))]).toEqual([
    '2 R',
    '2 R',
    '1 R',
  ]);
  // The abandoned run, the first full one and the one for `[1]`.
  expect(worked).toHaveLength(3);
});

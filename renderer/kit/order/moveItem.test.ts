/*
 * Checks `moveItem` in both directions, and that a move which can't be made gives the same order
 * back.
 */
import { expect, it } from 'vitest';
import { moveItem } from './moveItem';

const ids = ['date', 'symbol', 'qty', 'net'];

// The place is counted without the moved id: once `date` is out, `qty` stands at 1, so `date` goes
// in at 2.
it.each([
  { name: 'to the right', move: ['date', 'qty', 'after'], expected: ['symbol', 'qty', 'date', 'net'] },
  { name: 'to the left', move: ['net', 'symbol', 'before'], expected: ['date', 'net', 'symbol', 'qty'] },
  { name: 'onto itself', move: ['date', 'date', 'after'], expected: ids },
  { name: 'beside a entry that is gone', move: ['date', 'gone', 'after'], expected: ids },
] as const)('moves a entry $name', ({ move: [moved, target, side], expected }) => {
  expect(moveItem(ids, moved, target, side)).toEqual(expected);
});

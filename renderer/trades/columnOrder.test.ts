/*
 * Tests the helpers that arrange column ids: completing a saved order, spotting the default,
 * moving one id beside another and rearranging a subset in place. They work on plain arrays, so no
 * table is drawn.
 */
import { expect, it } from 'vitest';
import { isDefaultOrder, moveItem, resolveColumnOrder, withSubsetOrder } from './columnOrder';

const ids = ['date', 'symbol', 'qty', 'net'];

it('puts known columns first as saved, once each, and columns that came later last', () => {
  // The unknown 'gone' and the second 'net' drop out; 'symbol' and 'qty' follow in their default
  // order.
  expect(resolveColumnOrder(['net', 'gone', 'date', 'net'], ids)).toEqual(['net', 'date', 'symbol', 'qty']);
  expect(resolveColumnOrder([], ids)).toEqual(ids);
});

it('knows the default order, also when it is spelled out', () => {
  expect(isDefaultOrder([], ids)).toBe(true);
  expect(isDefaultOrder(['date', 'symbol'], ids)).toBe(true);
  // Completed, this order begins with 'symbol' and so differs from the default at the first place.
  expect(isDefaultOrder(['symbol'], ids)).toBe(false);
});

// The last two cases expect the order back unchanged, not an error.
it.each([
  { name: 'to the right', move: ['date', 'qty', 'after'], expected: ['symbol', 'qty', 'date', 'net'] },
  { name: 'to the left', move: ['net', 'symbol', 'before'], expected: ['date', 'net', 'symbol', 'qty'] },
  { name: 'onto itself', move: ['date', 'date', 'after'], expected: ids },
  { name: 'beside a column that is gone', move: ['date', 'gone', 'after'], expected: ids },
] as const)('moves a column $name', ({ move: [moved, target, side], expected }) => {
  expect(moveItem(ids, moved, target, side)).toEqual(expected);
});

it('rearranges some columns and leaves the places of the others', () => {
  expect(withSubsetOrder(['a', 'b', 'c', 'd'], ['c', 'a'])).toEqual(['c', 'b', 'a', 'd']);
  // The subset holds places 1 and 3, which 'd' and 'b' fill in turn; 'gone' takes up no place.
  expect(withSubsetOrder(['a', 'b', 'c', 'd'], ['gone', 'd', 'b'])).toEqual(['a', 'd', 'c', 'b']);
});

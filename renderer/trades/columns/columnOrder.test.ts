/*
 * Tests how a saved column order is completed, compared with the default and rearranged in part.
 */
import { expect, it } from 'vitest';
import { isDefaultOrder, resolveColumnOrder, withSubsetOrder } from './columnOrder';

const ids = ['date', 'symbol', 'qty', 'net'];

it('puts known columns first as saved, once each, and columns that came later last', () => {
  // Saved ids keep their first place only, so the second 'net' adds nothing.
  expect(resolveColumnOrder(['net', 'gone', 'date', 'net'], ids)).toEqual(['net', 'date', 'symbol', 'qty']);
  expect(resolveColumnOrder([], ids)).toEqual(ids);
});

it('knows the default order, also when it is spelled out', () => {
  expect(isDefaultOrder([], ids)).toBe(true);
  // Completing this order adds 'qty' and 'net', which gives exactly the default.
  expect(isDefaultOrder(['date', 'symbol'], ids)).toBe(true);
  expect(isDefaultOrder(['symbol'], ids)).toBe(false);
});

it('rearranges some columns and leaves the places of the others', () => {
  // 'a' and 'c' held places 0 and 2, so 'c' goes to 0 and 'a' to 2.
  expect(withSubsetOrder(['a', 'b', 'c', 'd'], ['c', 'a'])).toEqual(['c', 'b', 'a', 'd']);
  expect(withSubsetOrder(['a', 'b', 'c', 'd'], ['gone', 'd', 'b'])).toEqual(['a', 'd', 'c', 'b']);
});

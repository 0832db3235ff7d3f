/*
 * Checks that days are counted per account: 2 June has three trades, but A took only two of them
 * and B one.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { fullestDay } from './fullestDay';

it('counts the trades of each account by itself: a copied trade fills no day twice', () => {
  const taken = ['A 02', 'A 02', 'B 02', 'B 03', 'A 03'].map((text) => text.split(' '));
  const trades = taken.map(([account, day], id) => testTrade({ id, account, entryTime: `2025-06-${day}T10:00:00` }));
  expect(fullestDay(trades)).toBe(2);
});

/*
 * Checks that Ctrl with an arrow key steps by the entries in view but rearranges the full order.
 */
import { expect, it } from 'vitest';
import { orderAfterKey } from './orderAfterKey';

const ORDER = ['date', 'hidden', 'symbol', 'net'];
const IN_VIEW = ['date', 'symbol', 'net'];

// To the right of `date` the next in view is `symbol`, so `date` lands behind it, not between
// `hidden` and `symbol`.
it.each([
  { name: 'past a hidden column', key: 'ArrowRight', id: 'date', expected: ['hidden', 'symbol', 'date', 'net'] },
  { name: 'back again', key: 'ArrowLeft', id: 'symbol', expected: ['symbol', 'date', 'hidden', 'net'] },
  { name: 'not past the end', key: 'ArrowRight', id: 'net', expected: null },
  { name: 'not by another key', key: 'Enter', id: 'date', expected: null },
])('moves $name', ({ key, id, expected }) => {
  expect(orderAfterKey({ key, ctrlKey: true, preventDefault() {} }, id, IN_VIEW, ORDER)).toEqual(expected);
});

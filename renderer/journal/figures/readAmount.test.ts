/*
 * Pins down how typed text is read, with each sample taken once as money and once as a count.
 */
import { expect, it } from 'vitest';
import { readAmount } from './readAmount';

// "$ 50.000" is the one sample that the two readings take differently: no amount of money, yet a
// count of 50.
it.each([
  ['$1,500', 1500, 1500],
  ['.5', 0.5, 0.5],
  ['50 %', 50, 50],
  ['$ 50.000', undefined, 50],
  [' ', null, null],
  ['-5', undefined, undefined],
  ['0x10', undefined, undefined],
  ['200,000,000', undefined, undefined],
])('reads %j as the amount %s, or else as %s', (text, amount, count) => {
  expect([readAmount(text, true), readAmount(text, false)]).toEqual([amount, count]);
});

/*
 * Checks which spellings count as decimal numbers and which give undefined.
 */
import { expect, it } from 'vitest';
import { typedNumber } from './typedNumber';

// toBe compares with Object.is, so the "-0" row passes only for a positive zero.
it.each([
  [' 12.5 ', 12.5],
  ['5.', 5],
  ['-.5', -0.5],
  ['-0', 0],
  ['1,500', 1500],
  ['-1,234,567.89', -1_234_567.89],
  ['1,24', undefined],
  ['0,125', undefined],
  ['1234,500', undefined],
  ['1,5000', undefined],
  ['1,234.5,6', undefined],
  ['1.234,50', undefined],
  ['', undefined],
  ['.', undefined],
  ['1e3', undefined],
  ['0x10', undefined],
])('reads %j as %s', (text, number) => expect(typedNumber(text)).toBe(number));

/*
 * Pins down which texts the form's boxes accept as a number or a time, and that small numbers are
 * written without an exponent.
 */
import { expect, it } from 'vitest';
import { parseNumber, writeNumber } from './boxNumber';
import { parseTime } from './typedTime';

it.each([
  ['', null],
  [' 7,041.25 ', 7041.25],
  ['1,25', Number.NaN],
  ['5.', 5],
  ['-.5', -0.5],
  ['+5', Number.NaN],
  ['1e3', Number.NaN],
  ['5 000', Number.NaN],
  ['.', Number.NaN],
])('reads the number in %j', (text, number) => expect(parseNumber(text)).toBe(number));

it('writes small prices in full', () => expect(writeNumber(0.0000005)).toBe('0.0000005'));

// A missing second becomes "00", a fraction is kept, and minutes need two digits.
it.each([
  ['9:30', '09:30:00'],
  ['09:30:15.250', '09:30:15.250'],
  ['24:00', null],
  ['9:5', null],
  ['09:60', null],
  ['09:30:60', null],
])('reads the time in %j', (text, time) => expect(parseTime(text)).toBe(time));

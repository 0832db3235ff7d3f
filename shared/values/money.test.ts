import { expect, it } from 'vitest';
import { roundCents, shownSign } from './money';

it.each([
  { value: 0.125, expected: 0.13 },
  { value: -0.125, expected: -0.12 },
  { value: 0.3 - 0.1 - 0.2, expected: 0 }, // -2.8e-17 before rounding
  { value: -0.001, expected: 0 },
])('$value is $expected in cents', ({ value, expected }) => expect(roundCents(value)).toBe(expected));

it.each([
  { value: 0.004, expected: 0 },
  { value: -0.004, expected: 0 },
  { value: -0.005, expected: 0 }, // "$0.00"
  { value: 0.005, expected: 1 }, // "$0.01"
  { value: 12, expected: 1 },
])('$value is shown with the sign $expected', ({ value, expected }) => expect(shownSign(value)).toBe(expected));

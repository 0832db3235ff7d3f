import { expect, it } from 'vitest';
import { roundCents } from './money';

it.each([
  { value: 0.125, expected: 0.13 },
  { value: -0.125, expected: -0.12 },
  { value: 0.3 - 0.1 - 0.2, expected: 0 }, // -2.8e-17 before rounding
  { value: -0.001, expected: 0 },
])('$value is $expected in cents', ({ value, expected }) => expect(roundCents(value)).toBe(expected));

/*
 * Checks which dotted amounts are refused as ambiguous.
 */
import { expect, it } from 'vitest';
import { typedAmount } from './typedAmount';

// A leading 0 or a last decimal other than 0 lets three decimals through.
it.each([
  ['50.000', undefined],
  [' -1.250 ', undefined],
  ['1.250.000', undefined],
  ['50,000', 50_000],
  ['50.00', 50],
  ['12.125', 12.125],
  ['0.500', 0.5],
  ['.500', 0.5],
  ['1,234.500', 1234.5],
])('reads %j as %s', (text, amount) => expect(typedAmount(text)).toBe(amount));

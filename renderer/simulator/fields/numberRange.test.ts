/*
 * Checks how typed text is read against a range, where null means empty and undefined means
 * refused.
 */
import { expect, it } from 'vitest';
import { COUNT, MONEY, readNumber } from './numberRange';

// A cap lowers an entry, but a most refuses it. Limits apply before rounding, so 0.4 fails the
// least of 1 while 2.5 passes and becomes 3.
it.each([
  { name: 'an empty field', text: '', range: MONEY, expected: null },
  { name: 'no amount', text: '0', range: MONEY, expected: undefined },
  { name: 'a negative amount', text: '-50', range: MONEY, expected: undefined },
  { name: 'points that group thousands', text: '50.000', range: MONEY, expected: undefined },
  { name: 'less than one', text: '0.4', range: COUNT, expected: undefined },
  { name: 'a fraction of a count', text: '2.5', range: COUNT, expected: 3 },
  { name: 'more than there may be', text: '252000', range: { ...COUNT, cap: 2520 }, expected: 2520 },
  { name: 'more than is allowed', text: '20.5', range: { step: 0.25, most: 20 }, expected: undefined },
])('reads $name', ({ text, range, expected }) => expect(readNumber(text, range)).toBe(expected));

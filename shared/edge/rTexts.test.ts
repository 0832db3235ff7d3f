/*
 * Pins how R and list titles are written. The sign is taken before rounding, so −0.004 keeps its
 * minus although it shows as 0.
 */
import { expect, it } from 'vitest';
import { rText, signedR, singular } from './rTexts';

it.each([
  [0, '+0R'],
  [-0.004, '−0R'],
  [1.5, '+1.5R'],
  [-2, '−2R'],
])('writes %s as %s', (r, text) => expect(signedR(r)).toBe(text));

it('writes at most two decimals', () => expect([2.499, 3, 0.126].map(rText)).toEqual(['2.5', '3', '0.13']));

it('names one of a list', () =>
  expect(['Strategies', 'Sessions', 'Side'].map(singular)).toEqual(['strategy', 'session', 'side']));

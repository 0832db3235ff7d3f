/*
 * Checks the note for no trades with a risk, for too few and for exactly enough, where it is null.
 */
import { expect, it } from 'vitest';
import { riskLacking } from './riskLacking';

// A minTrades of 1 still asks for 2, the floor in neededWithRisk.
it.each([
  { measured: 0, minTrades: 10, expected: 'Needs trades with a risk (a stop, or a default risk).' },
  {
    measured: 1,
    minTrades: 1,
    expected: 'Needs at least 2 trades with a risk (a stop, or a default risk). There is 1.',
  },
  { measured: 10, minTrades: 10, expected: null },
])('says what $measured trades with a risk lack of $minTrades', ({ measured, minTrades, expected }) => {
  expect(riskLacking(measured, minTrades)).toBe(expected);
});

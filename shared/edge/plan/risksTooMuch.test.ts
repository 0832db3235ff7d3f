/*
 * Checks when a usual risk counts as too high, with suggestions from the real sizingSuggestion, so
 * both are tested together.
 */
import { expect, it } from 'vitest';
import { sizingSuggestion } from '../sizing';
import { DEFAULT_PREFS } from './insightsPrefs';
import { riskLimit } from './riskLimit';
import { risksTooMuch } from './risksTooMuch';

const runs = { horizon: 100, falls: Float64Array.of(9.99), asTraded: new Float64Array() };
const EDGE = [9, -1, 9, -1];

// Against about 500 suggested, a usual 510 passes because 95% of it is 484.50, while 95% of 600 is
// 570. Without an edge even a risk of 1 is too much, whatever the balance.
it.each([
  { name: 'more than the 500 suggested', results: EDGE, known: 50_000, usual: 600, expected: true }, // 50,000 x 10% / 10
  { name: 'about as much', results: EDGE, known: 50_000, usual: 510, expected: false },
  { name: 'an amount of an unknown balance', results: EDGE, known: null, usual: 600, expected: false },
  { name: 'anything without an edge', results: [-1, -1], known: null, usual: 1, expected: true },
])('finds a usual risk too high: $name', ({ results, known, usual, expected }) => {
  const limit = riskLimit(DEFAULT_PREFS, known);
  expect(risksTooMuch(sizingSuggestion(results, runs, limit.share), limit, usual)).toBe(expected);
});

/*
 * Checks that the note appears only where the suggestion, in rounded money, is above zero and
 * below the 30 that the smallest contract risks: 0.003 of 10,000 is exactly 30, so no note is due.
 */
import { expect, it } from 'vitest';
import { DEFAULT_PREFS } from './insightsPrefs';
import { riskLimit } from './riskLimit';
import { smallestRiskNote } from './smallestRiskNote';

it.each([
  { name: 'less than it', suggested: 0.0018, known: 10_000, isTold: true }, // 18
  { name: 'as much', suggested: 0.003, known: 10_000, isTold: false },
  { name: 'nothing', suggested: 0, known: 10_000, isTold: false },
  { name: 'a share of an unknown balance', suggested: 0.0001, known: null, isTold: false },
])('tells of the smallest contract, which risks 30, beside a suggestion of $name', ({ suggested, known, isTold }) => {
  expect(smallestRiskNote(suggested, riskLimit(DEFAULT_PREFS, known), 30) !== null).toBe(isTold);
});

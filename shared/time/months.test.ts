/*
 * Checks that moving by months crosses the turn of the year and shortens the day where needed.
 */
import { expect, it } from 'vitest';
import { addMonths } from './months';

it.each([
  ['2026-01-31', 1, '2026-02-28'],
  ['2026-12-15', 1, '2027-01-15'],
  ['2026-01-15', -1, '2025-12-15'],
  ['2026-03-31', -1, '2026-02-28'],
])('moves %s by %i month', (day, months, expected) => expect(addMonths(day, months)).toBe(expected));

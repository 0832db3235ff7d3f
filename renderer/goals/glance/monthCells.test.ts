/*
 * Checks where a month's first day stands after its blanks, and that no cells follow the last day,
 * leap year included.
 */
import { expect, it } from 'vitest';
import { monthCells } from './monthCells';

it.each([
  ['2026-07', 'monday', 2, 31], // begins on a Wednesday
  ['2026-07', 'sunday', 3, 31],
  ['2024-02', 'monday', 3, 29],
  ['2026-02', 'sunday', 0, 28],
] as const)('%s in weeks from %s', (month, weekStart, blanks, days) => {
  const cells = monthCells(month, weekStart);
  expect([cells.indexOf(`${month}-01`), cells.length]).toEqual([blanks, blanks + days]);
});

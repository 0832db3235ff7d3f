/*
 * Checks how typed dates are read in each format, first with the day leading on the PC and then
 * with the month leading.
 */
import { afterEach, expect, it } from 'vitest';
import { type DateFormat, readDate, setDateTimeFormat, setMonthFirst } from './dateFormat';

// Format and month order are held by the module and would carry over into the next case.
afterEach(() => {
  setDateTimeFormat('default', '24h');
  setMonthFirst(false);
});

// The null cases are a day that April lacks, a month 13, a missing year, a year of three digits
// and a text that is no date.
it.each<[DateFormat, string, string | null]>([
  ['default', '4 Sep 2026', '2026-09-04'],
  ['default', ' 4 september 26 ', '2026-09-04'],
  ['default', '4/9/2026', '2026-09-04'],
  ['mdy', '04/09/26', '2026-04-09'],
  ['mdy', 'Apr 9, 2026', '2026-04-09'],
  ['mdy', '9 Apr 2026', '2026-04-09'],
  ['dmy', '04/09/26', '2026-09-04'],
  ['dmy', '04.09.1999', '1999-09-04'],
  ['mdy', '2026-09-04', '2026-09-04'],
  ['iso', '2026-9-4', '2026-09-04'],
  ['dmy', '31/04/26', null],
  ['mdy', '13/04/26', null],
  ['dmy', '04/09', null],
  ['dmy', '04/09/202', null],
  ['default', 'soon', null],
])('reads in the format %s "%s" as %s', (format, text, day) => {
  setDateTimeFormat(format, '24h');
  expect(readDate(text)).toBe(day);
});

// The PC's order applies to the default format alone, and there to numbers joined by a slash or
// hyphen: with dots, 10.9. stays 10 September. 13/9 is refused rather than turned round.
it.each<[DateFormat, string, string | null]>([
  ['default', '10/9/2026', '2026-10-09'],
  ['default', ' 10-9-26 ', '2026-10-09'],
  ['default', '13/9/2026', null],
  ['default', '10.9.2026', '2026-09-10'],
  ['default', '10-Sep-2026', '2026-09-10'],
  ['default', '2026-09-10', '2026-09-10'],
  ['dmy', '10/9/2026', '2026-09-10'],
])('reads on an American PC in the format %s "%s" as %s', (format, text, day) => {
  setDateTimeFormat(format, '24h');
  setMonthFirst(true);
  expect(readDate(text)).toBe(day);
});

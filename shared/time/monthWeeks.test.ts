/*
 * Checks which weeks a month's calendar lists and on which day its first row begins. Without
 * weekends the week of 27 July ends on the 31st and drops out; a week from Sunday 26 July is still
 * named by its Monday.
 */
import { expect, it } from 'vitest';
import { monthWeeks } from './monthWeeks';

// August 2026 begins on a Saturday and ends on a Monday.
it.each([
  { weekends: false, start: 'monday', weeks: ['08-03', '08-10', '08-17', '08-24', '08-31'], first: '2026-08-03' },
  {
    weekends: true,
    start: 'monday',
    weeks: ['07-27', '08-03', '08-10', '08-17', '08-24', '08-31'],
    first: '2026-07-27',
  },
  {
    weekends: true,
    start: 'sunday',
    weeks: ['07-27', '08-03', '08-10', '08-17', '08-24', '08-31'],
    first: '2026-07-26',
  },
] as const)('weeks from $start, weekends $weekends', ({ weekends, start, weeks, first }) => {
  const shown = monthWeeks('2026-08', weekends, start);
  expect(shown.map((week) => week.start.slice(5))).toEqual(weeks);
  expect(shown[0]?.days[0]).toBe(first);
});

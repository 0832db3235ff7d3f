/*
 * Pins down the date arithmetic under the goals: calendar periods, the end of a one-off goal, the
 * range in force on a given day, days gone by and steps between periods. Dates are plain ISO
 * strings, and the cases sit at the edges where such sums go wrong, such as leap days, short
 * months and the turn of a year.
 */
import { expect, it } from 'vitest';
import { elapsedDays, goalRange, oneOffEnd, periodOf, stepPeriod } from './goalPeriods';
import { testGoal } from './testGoal';

it.each([
  ['day', '2026-03-18', 'monday', '2026-03-18', '2026-03-18'],
  ['week', '2026-03-15', 'monday', '2026-03-09', '2026-03-15'], // a Sunday
  ['week', '2026-03-15', 'sunday', '2026-03-15', '2026-03-21'],
  ['week', '2026-03-14', 'sunday', '2026-03-08', '2026-03-14'],
  ['month', '2024-02-29', 'monday', '2024-02-01', '2024-02-29'],
  ['quarter', '2026-12-31', 'monday', '2026-10-01', '2026-12-31'],
  ['year', '2026-07-01', 'monday', '2026-01-01', '2026-12-31'],
] as const)('the %s of %s with weeks from %s', (period, day, weekStart, from, to) => {
  expect(periodOf(period, day, weekStart)).toEqual({ from, to });
});

// A one-off period ends the day before the same date comes round: 28 January gives 27 February.
// Where that date doesn't exist, it ends on the last day of the month, so 29 January gives 28
// February, not the 27th.
it.each([
  ['day', '2026-01-31', '2026-01-31'],
  ['week', '2026-01-31', '2026-02-06'],
  ['month', '2026-01-15', '2026-02-14'],
  ['month', '2026-01-28', '2026-02-27'],
  ['month', '2026-01-29', '2026-02-28'],
  ['month', '2024-01-31', '2024-02-29'],
  ['month', '2026-03-31', '2026-04-30'],
  ['quarter', '2025-11-30', '2026-02-28'],
  ['year', '2024-02-29', '2025-02-28'],
  ['year', '2026-01-01', '2026-12-31'],
] as const)('a single %s from %s ends on %s', (period, start, end) => expect(oneOffEnd(period, start)).toBe(end));

// A repeating goal follows the calendar, and its start cuts only the first period. A one-off goal
// counts a month from its own start, or runs to a given end, and keeps that range long after it is
// over.
it.each([
  { name: 'from its start', goal: { start: '2026-03-10' }, today: '2026-03-20', range: ['2026-03-10', '2026-03-31'] },
  { name: 'whole afterwards', goal: { start: '2026-03-10' }, today: '2026-04-01', range: ['2026-04-01', '2026-04-30'] },
  { name: 'still ahead', goal: { start: '2026-03-10' }, today: '2026-01-20', range: ['2026-03-10', '2026-03-31'] },
  {
    name: 'once',
    goal: { start: '2026-03-10', repeat: false },
    today: '2026-08-20',
    range: ['2026-03-10', '2026-04-09'],
  },
  {
    name: 'to its end',
    goal: { start: '2026-03-10', end: '2026-03-12', repeat: false },
    today: '2026-08-20',
    range: ['2026-03-10', '2026-03-12'],
  },
])('a monthly goal $name', ({ goal, today, range: [from, to] }) => {
  expect(goalRange(testGoal(goal), today)).toEqual({ from, to });
});

it('counts the days gone by, today included', () => {
  const march = { from: '2026-03-01', to: '2026-03-31' };
  // Held between 0 and the length of the range: 0 the day before it, 31 still in May.
  const gone = ['2026-02-28', '2026-03-01', '2026-03-31', '2026-05-01'].map((today) => elapsedDays(march, today).gone);
  expect(gone).toEqual([0, 1, 31, 31]);
});

it('steps over years', () => {
  // Five quarters back from January 2026 are 15 months, which crosses two turns of the year.
  expect(stepPeriod('quarter', '2026-01-01', -5)).toBe('2024-10-01');
  expect(stepPeriod('month', '2026-11-01', 2)).toBe('2027-01-01');
});

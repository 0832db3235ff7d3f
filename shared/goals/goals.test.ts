/*
 * Checks what counts as a valid goal and what becomes of a stored list when it is read. The goal
 * helper builds a valid monthly profit goal, and each test overrides only the fields it is about.
 */
import { expect, it } from 'vitest';
import { type Goal, isGoal, readGoals } from './goals';

const goal = (changes: object = {}) => ({
  id: 'a',
  title: 'Profit',
  type: 'profit',
  period: 'month',
  target: 1000,
  unit: 'dollars',
  accounts: [],
  start: '2024-01-01',
  warn: false,
  repeat: true,
  ...changes,
});

// Bounds are inclusive: a percentage may be exactly 100, and a goal may end on the day it starts.
// An end of null fails because only undefined is let through as a missing end.
it.each([
  [{ type: 'winRate', target: 100 }, true],
  [{ type: 'winRate', target: 100.5 }, false],
  [{ type: 'trades', target: 2.5 }, false],
  [{ target: 0 }, false],
  [{ title: ' ' }, false],
  [{ end: '2024-01-01' }, true],
  [{ end: '2023-12-31' }, false],
  [{ end: null }, false],
  [{ start: '2026-13-01' }, false],
])('a goal with %o is valid: %s', (changes, valid) => expect(isGoal(goal(changes))).toBe(valid));

it('reads the first 30 goals and leaves out invalid ones', () => {
  const goals = Array.from({ length: 31 }, (_, index) => goal({ id: `goal ${index}` }));
  // The list is cut to 30 before invalid goals are dropped, so the broken first entry uses up a
  // place: goals 0 to 28 remain, which is 29 and not 30.
  expect(readGoals([goal({ end: '2023-12-31' }), ...goals]).map(({ id }) => id)).toEqual(
    goals.slice(0, 29).map(({ id }) => id),
  );
  expect(readGoals('none')).toEqual([]);
});

it('brings older goals forward', () => {
  const old = { id: 'b', title: 'Old', period: 'week', target: 500 };
  const always: Partial<Goal> = { start: '2000-01-01', repeat: true };
  // None of these has a type, so each goes through the upgrade by its kind. The unknown kind
  // "wish" comes back unchanged and then fails validation, which is why five go in and four come
  // out.
  expect(
    readGoals([
      { ...old, kind: 'profit' },
      { ...old, kind: 'deadline', start: '2024-01-01', deadline: '2024-03-31' },
      { id: 'b', title: 'Old', kind: 'process', rule: 'maxTrades', limit: 3 },
      { id: 'b', title: 'Old', kind: 'process', rule: 'maxDailyLoss', limit: 200 },
      { ...old, kind: 'wish' },
    ]),
  ).toEqual([
    goal({ id: 'b', title: 'Old', period: 'week', target: 500, ...always }),
    goal({ id: 'b', title: 'Old', target: 500, start: '2024-01-01', end: '2024-03-31', repeat: false }),
    goal({ id: 'b', title: 'Old', type: 'trades', target: 3, ...always }),
    goal({ id: 'b', title: 'Old', type: 'maxLoss', target: 200, ...always }),
  ]);
});

import { expect, it } from 'vitest';
import { GOAL_TYPES, isGoal } from '../../../shared/goals/goals';
import { testGoal } from '../../../shared/goals/testGoal';
import { draftOf, goalOf, withChoice } from './goalDraft';

const TODAY = '2026-03-12';

it('lets the start follow the period until it is chosen', () => {
  const draft = { ...draftOf(undefined, TODAY), target: '$1,000' };
  expect(goalOf(draft, 'x')).toMatchObject({ title: 'March P&L', start: '2026-03-01', target: 1000 });
  expect(goalOf(withChoice(draft, { period: 'week' }, TODAY), 'x')).toMatchObject({
    title: 'Weekly P&L',
    start: '2026-03-09',
  });
  const chosen = { ...draft, start: '2026-03-05', startChosen: true };
  expect(withChoice(chosen, { period: 'year' }, TODAY).start).toBe('2026-03-05');
});

it.each([
  { type: 'trades', start: TODAY },
  { type: 'maxLoss', start: TODAY },
  { type: 'checklist', start: TODAY },
  { type: 'winRate', start: '2026-03-09' },
] as const)('proposes that a weekly goal about $type starts on $start', ({ type, start }) => {
  const draft = withChoice(draftOf(undefined, TODAY), { type }, TODAY);
  expect(withChoice(draft, { period: 'week' }, TODAY).start).toBe(start);
});

it('leaves the name to the program again when a goal without one of its own is edited', () => {
  const goal = testGoal({ title: 'October P&L', type: 'profit', period: 'month', start: '2025-10-01', repeat: true });
  expect(draftOf(goal, TODAY).title).toBe('');
  expect(goalOf(draftOf(goal, TODAY), goal.id, goal)).toEqual(goal);
  expect(draftOf({ ...goal, title: 'Rent' }, TODAY).title).toBe('Rent');
});

it.each(GOAL_TYPES)('makes a goal about %s that can be stored', (type) => {
  const goal = goalOf({ ...draftOf(undefined, TODAY), type, target: '5' }, 'x');
  expect(isGoal(goal)).toBe(true);
});

it.each([
  { changes: {}, end: '2026-01-31' },
  { changes: { start: '2026-02-05' }, end: '2026-02-05' },
  { changes: { repeat: true }, end: undefined },
])('keeps the end of an edited goal with $changes: $end', ({ changes, end }) => {
  const goal = testGoal({ start: '2026-01-01', end: '2026-01-31', repeat: false });
  expect(goalOf({ ...draftOf(goal, TODAY), ...changes }, goal.id, goal).end).toBe(end);
});

/*
 * Pins down how a draft becomes a goal and back, and above all which start `withChoice` proposes.
 * The cases apply choices the way the dialog does, with `by` carrying the day, the first day of
 * the week, the edited goal and the test for a broken rule. The later tests cover the name, the
 * end and whether a goal can be stored.
 */
import { expect, it } from 'vitest';
import { GOAL_TYPES, type Goal, isGoal } from '../../../shared/goals/goals';
import { testGoal } from '../../../shared/goals/testGoal';
import { draftOf, type GoalChoice, goalOf, withChoice } from './goalDraft';

/**
 * A Thursday. Its week begins on Monday, March 9, or on Sunday, March 8, and its month on March 1.
 */
const TODAY = '2026-03-12';
/**
 * By default no rule is broken today; the cases about broken limits replace `isBroken`.
 */
const by = { today: TODAY, weekStart: 'monday', isBroken: () => false } as const;

// A new draft covers a month, so it starts on March 1, and a change to a week moves that to March
// 9. Once `startChosen` is set, March 5 stays even for a year. The target is typed with "$" and a
// comma and comes out as 1000.
it('lets the start follow the period until it is chosen', () => {
  const draft = { ...draftOf(undefined, TODAY), target: '$1,000' };
  expect(goalOf(draft, 'x')).toMatchObject({ title: 'March P&L', start: '2026-03-01', target: 1000 });
  expect(goalOf(withChoice(draft, { period: 'week' }, by), 'x')).toMatchObject({
    title: 'Weekly P&L',
    start: '2026-03-09',
  });
  const chosen = { ...draft, start: '2026-03-05', startChosen: true };
  expect(withChoice(chosen, { period: 'year' }, by).start).toBe('2026-03-05');
});

// Limits and the checklist start today, so days already past aren't held against them. Win rate
// and profit reach back to the first day of the week, which `weekStart` moves from March 9 to
// March 8.
it.each([
  { type: 'trades', start: TODAY },
  { type: 'maxLoss', start: TODAY },
  { type: 'checklist', start: TODAY },
  { type: 'winRate', start: '2026-03-09' },
  { type: 'profit', start: '2026-03-08', weekStart: 'sunday' },
] as const)('proposes that a weekly goal about $type starts on $start', ({ type, start, ...changes }) => {
  const draft = withChoice(draftOf(undefined, TODAY), { type }, by);
  expect(withChoice(draft, { period: 'week' }, { ...by, ...changes }).start).toBe(start);
});

// A limit made stricter, from 250 to 200, starts anew today, while a looser one of 300 keeps March
// 9. Another unit can't be compared and counts as a new limit. A profit goal moves only when a
// longer period asks for it, and not if it began in the midst of a week or has an end. Cases
// without `start` expect the goal's own.
it.each([
  { name: 'a lower limit', goal: { type: 'maxLoss' }, choice: { target: '$200' }, start: TODAY },
  { name: 'a higher limit', goal: { type: 'maxLoss' }, choice: { target: '$300' }, start: '2026-03-09' },
  { name: 'a limit in R for one in dollars', goal: { type: 'maxLoss' }, choice: { unit: 'r' }, start: TODAY },
  { name: 'a limit that is yet to begin', goal: { type: 'trades', start: '2026-03-16' }, choice: { target: '2' } },
  { name: 'a limit over a longer period', goal: { type: 'trades' }, choice: { period: 'month' } },
  { name: 'a lower profit', goal: {}, choice: { target: '200' } },
  { name: 'a profit over a longer period', goal: {}, choice: { period: 'quarter' }, start: '2026-01-01' },
  { name: 'a profit over a shorter period', goal: {}, choice: { period: 'day' } },
  { name: 'a longer profit from the midst of a week', goal: { start: '2026-03-10' }, choice: { period: 'month' } },
  { name: 'a profit until a day', goal: { repeat: false, end: '2026-04-30' }, choice: { period: 'month' } },
] satisfies { name: string; goal: Partial<Goal>; choice: GoalChoice; start?: string }[])(
  'proposes a start for $name',
  ({ goal: changes, choice, start }) => {
    // The common ground is a weekly goal of 250 that starts on a Monday; each case changes just
    // what it is about.
    const goal = testGoal({ period: 'week', target: 250, start: '2026-03-09', ...changes });
    const draft = withChoice(draftOf(goal, TODAY), choice, { ...by, edited: goal });
    expect(draft.start).toBe(start ?? goal.start);
    // Taking the choice back has to restore the stored start. So a proposal must be worked out
    // from the edited goal, not from the start proposed before it.
    const back = { type: goal.type, period: goal.period, target: '250', unit: goal.unit };
    expect(withChoice(draft, back, { ...by, edited: goal }).start).toBe(goal.start);
  },
);

// A limit that today already breaks starts tomorrow, whether new or just made stricter. A higher
// limit keeps its start although `isBroken` says yes. A goal that stops repeating moves from
// February 2 to March 1, but one that began on March 10 isn't pulled back.
it.each<{ name: string; edited?: Partial<Goal>; choice: GoalChoice; start: string }>([
  { name: 'a new limit that today breaks', choice: { type: 'maxLoss' }, start: '2026-03-13' },
  {
    name: 'a stricter one that today breaks',
    edited: { type: 'trades' },
    choice: { target: '2' },
    start: '2026-03-13',
  },
  { name: 'a higher one', edited: { type: 'trades' }, choice: { target: '300' }, start: '2026-02-02' },
  { name: 'a goal that repeats no more', edited: {}, choice: { repeat: false }, start: '2026-03-01' },
  { name: 'one that begins later', edited: { start: '2026-03-10' }, choice: { repeat: false }, start: '2026-03-10' },
])('proposes that $name starts on $start', ({ edited: changes, choice, start }) => {
  // Without `edited` in the case this stays undefined, which makes the draft one for a new goal.
  const edited = changes && testGoal({ target: 250, start: '2026-02-02', ...changes });
  const draft = withChoice(draftOf(edited, TODAY), choice, { ...by, edited, isBroken: () => true });
  expect(draft.start).toBe(start);
});

// "October P&L" is the name the program itself gives to this goal, so the field is left empty and
// `goalOf` fills in the same name again. That name goes by the goal's own start, not by today in
// March. "Rent" can't be derived and is kept.
it('leaves the name to the program again when a goal without one of its own is edited', () => {
  const goal = testGoal({ title: 'October P&L', type: 'profit', period: 'month', start: '2025-10-01', repeat: true });
  expect(draftOf(goal, TODAY).title).toBe('');
  expect(goalOf(draftOf(goal, TODAY), goal.id, goal)).toEqual(goal);
  expect(draftOf({ ...goal, title: 'Rent' }, TODAY).title).toBe('Rent');
});

// Runs over the list of types itself, so a type added later is tested without a new case.
it.each(GOAL_TYPES)('makes a goal about %s that can be stored', (type) => {
  const goal = goalOf({ ...draftOf(undefined, TODAY), type, target: '5' }, 'x');
  expect(isGoal(goal)).toBe(true);
});

// An unchanged goal keeps January 31 as its end. A start on February 5 lies after that, so the end
// moves up to the same day and never comes before the start. A goal that repeats has no end.
it.each([
  { changes: {}, end: '2026-01-31' },
  { changes: { start: '2026-02-05' }, end: '2026-02-05' },
  { changes: { repeat: true }, end: undefined },
])('keeps the end of an edited goal with $changes: $end', ({ changes, end }) => {
  const goal = testGoal({ start: '2026-01-01', end: '2026-01-31', repeat: false });
  expect(goalOf({ ...draftOf(goal, TODAY), ...changes }, goal.id, goal).end).toBe(end);
});

/*
 * Pins the wording of goals and the reading of typed targets. The first half compares whole
 * sentences from `ruleText`, `goalSummary` and `goalTitle`, so a changed word or plural fails
 * here. The second half feeds raw text to `readTarget` and `goalProblem`, where the goal's type
 * decides how the same digits are read and which limits apply.
 */
import { expect, it } from 'vitest';
import type { Goal } from './goals';
import { goalProblem, readTarget } from './goalTarget';
import { accountsPhrase, defaultTitle, goalSummary, goalTitle, propFigure, ruleText } from './goalTexts';
import { testGoal } from './testGoal';

// Covers the three ways a goal can be timed: repeating ("per month" or "each month"), a single
// period ("in the month from") and a fixed end ("by").
it.each<{ goal: Partial<Goal>; rule: string; summary: string }>([
  { goal: {}, rule: '$1,000.00 per month', summary: 'Earn at least $1,000.00 per month' },
  {
    goal: { type: 'winRate', target: 55 },
    rule: 'Above 55% winners each month',
    summary: 'Keep a win rate of at least 55% each month',
  },
  {
    goal: { type: 'maxLoss', target: 1.5, unit: 'r', start: '2026-03-02', repeat: false },
    rule: 'Lose under 1.50R a day, in the month from 2 Mar 2026',
    summary: 'Lose no more than 1.50R on any day, in the month from 2 Mar 2026',
  },
  {
    goal: { type: 'streak', target: 1, end: '2026-03-31' },
    rule: 'Diary 1 day in a row, by 31 Mar 2026',
    summary: 'Write a diary entry 1 trading day in a row, by 31 Mar 2026',
  },
  {
    goal: { type: 'propBlown', target: 2 },
    rule: 'At most 2 accounts blown per month',
    summary: 'Blow no more than 2 accounts per month',
  },
])('says "$rule"', ({ goal, rule, summary }) => {
  expect(ruleText(testGoal(goal))).toBe(rule);
  expect(goalSummary(testGoal(goal), 'across all accounts')).toBe(`${summary}, across all accounts.`);
});

it('names accounts, figures and goals without a title', () => {
  const nameOf = (account: string) => (account === 'A1' ? 'Main' : undefined);
  // An account without a display name, here Eval 7, is called by its own name; from two on only
  // their number is given.
  expect([[], ['A1'], ['Eval 7'], ['A1', 'Eval 7']].map((chosen) => accountsPhrase(chosen, nameOf))).toEqual([
    'across all accounts',
    'in Main',
    'in Eval 7',
    'across 2 accounts',
  ]);
  expect(propFigure('propReturn', 12.5)).toBe('12.5%');
  expect(defaultTitle('profit', 'quarter', '2026-08-05')).toBe('Q3 2026 P&L');
});

// The stored title matches the default for October, so it moves on to December with a repeating
// goal. August differs from that default and therefore stays.
it.each([
  { goal: {}, today: '2026-12-31', shown: 'December P&L' },
  { goal: {}, today: '2026-09-30', shown: 'October P&L' }, // It hasn't begun.
  { goal: { repeat: false }, today: '2026-12-31', shown: 'October P&L' },
  { goal: { title: 'August P&L' }, today: '2026-12-31', shown: 'August P&L' }, // The trader's own.
])('calls the goal $shown on $today', ({ goal, today, shown }) => {
  const october = { title: 'October P&L', type: 'profit', period: 'month', start: '2026-10-01', repeat: true } as const;
  expect(goalTitle({ ...october, ...goal }, today)).toBe(shown);
});

// "1.250" is refused as dollars but reads as 1.25 in R, and "12.500" is fine as a percentage.
// Dollar targets are rounded to cents, percentages keep their digits.
it.each([
  ['$1,250.50', 'profit', 1250.5],
  ['$1.250', 'profit', Number.NaN],
  ['1.250R', 'profit', 1.25],
  ['1.250', 'propPaid', Number.NaN],
  ['12.500', 'propReturn', 12.5],
  ['2 50', 'profit', 250],
  ['2r', 'maxLoss', 2],
  ['333.333', 'profit', 333.33],
  ['33.333%', 'winRate', 33.333],
  ['0x10', 'trades', Number.NaN],
  ['abc', 'trades', Number.NaN],
] as const)('reads %s for %s as %d', (text, type, target) => {
  // Only a capital R selects the R unit. "2r" is thus read as dollars and still gives 2, because
  // the letter is stripped.
  const unit = text.endsWith('R') ? 'r' : 'dollars';
  expect(readTarget({ type, unit, target: text })).toBe(target);
});

// Blank text gives an empty string, not null: it can't be saved, but there is nothing to complain
// about. "0.001" rounds to 0 cents and so fails as not above 0. A return may exceed 100%, a win
// rate may not. The start date is checked last.
it.each([
  ['profit', ' ', '2026-03-02', ''],
  ['profit', '0.001', '2026-03-02', 'The target must be above 0.'],
  ['profit', 'much', '2026-03-02', 'The target must be above 0.'],
  ['profit', '$1.250', '2026-03-02', 'Write numbers as in 6,000.25.'],
  ['winRate', '52,5 %', '2026-03-02', 'Write numbers as in 6,000.25.'],
  ['winRate', '100.5', '2026-03-02', 'A percentage can be at most 100.'],
  ['propReturn', '150', '2026-03-02', null],
  ['trades', '3.5', '2026-03-02', 'Use a whole number.'],
  ['profit', '1000000000', '2026-03-02', null],
  ['profit', '1000000001', '2026-03-02', 'The target can be at most 1,000,000,000.'],
  ['profit', '100', '2026-13-01', 'Pick a start date.'],
  ['profit', '100', '', 'Pick a start date.'],
] as const)('a %s goal of "%s" from "%s": %s', (type, target, start, problem) => {
  expect(goalProblem({ type, unit: 'dollars', target, start })).toBe(problem);
});

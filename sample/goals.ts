/*
 * Gives the sample journal its goals and the notes on its dashboard. Each goal is a constant built
 * from shared defaults plus its own fields, and addGoals hands the whole list and one block of
 * text to the settings store. Nothing here draws random numbers or looks at the trades, so every
 * run passes on the same goals.
 */
import { setDashboardNotes, setGoals } from '../main/store/settings';
import type { Goal } from '../shared/goals/goals';
import type { Sample } from './sample';

/**
 * Spread first in each goal, so that a field written after it wins: the week goal ends up with the
 * unit r, not dollars. With satisfies the values are checked against Goal yet keep their literal
 * types.
 */
const ALWAYS = { unit: 'dollars', accounts: [], start: '2025-06-02', warn: true, repeat: true } satisfies Partial<Goal>;

const GOALS: readonly Goal[] = [
  { ...ALWAYS, id: 'month', title: 'Make the month', type: 'profit', period: 'month', target: 4500 },
  { ...ALWAYS, id: 'week', title: 'Five R a week', type: 'profit', period: 'week', target: 5, unit: 'r' },
  { ...ALWAYS, id: 'loss', title: 'Stop at the day’s limit', type: 'maxLoss', period: 'month', target: 350 },
  { ...ALWAYS, id: 'wins', title: 'Win more than two in five', type: 'winRate', period: 'month', target: 42 },
  { ...ALWAYS, id: 'trades', title: 'No more than four trades a day', type: 'trades', period: 'month', target: 4 },
  { ...ALWAYS, id: 'lists', title: 'Checklist before every trade', type: 'checklist', period: 'week', target: 60 },
  { ...ALWAYS, id: 'streak', title: 'Write every day', type: 'streak', period: 'month', target: 8 },
  {
    ...ALWAYS,
    id: 'quarter',
    title: 'Grow the live account',
    type: 'profit',
    period: 'quarter',
    target: 5000,
    accounts: ['U4417'],
    start: '2026-04-01',
    end: '2026-06-30',
    repeat: false,
  },
  { ...ALWAYS, id: 'fees', title: 'Keep fees low', type: 'propExpense', period: 'year', target: 600 },
  { ...ALWAYS, id: 'payouts', title: 'Three payouts this year', type: 'propPayouts', period: 'year', target: 3 },
  { ...ALWAYS, id: 'paid', title: 'Paid out by the firms', type: 'propPaid', period: 'year', target: 6000 },
  { ...ALWAYS, id: 'net', title: 'Payouts less fees', type: 'propNet', period: 'quarter', target: 2000 },
  { ...ALWAYS, id: 'return', title: 'Earn the fees back', type: 'propReturn', period: 'year', target: 200 },
  { ...ALWAYS, id: 'passed', title: 'Pass another evaluation', type: 'propPassed', period: 'year', target: 1 },
  { ...ALWAYS, id: 'blown', title: 'Lose no account', type: 'propBlown', period: 'year', target: 1 },
];

export function addGoals({ journal }: Sample): void {
  // The copy makes an ordinary array of the readonly list; the goal objects themselves are shared.
  setGoals(journal, [...GOALS]);
  setDashboardNotes(
    journal,
    'Two trades at most on range days.\nNo entry in the first minute.\nHalf size after a red day.',
  );
}

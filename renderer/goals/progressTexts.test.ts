/*
 * Checks the three texts that describe a goal's progress together, so that the large figure, the
 * note beside it and the short form agree for the same state. Each case overrides parts of a
 * default goal and a default measurement, and today is the same for all.
 */
import { expect, it } from 'vitest';
import type { GoalProgress } from '../../shared/goals/goalStatus';
import type { Goal } from '../../shared/goals/goals';
import { testGoal } from '../../shared/goals/testGoal';
import { cardFigures, mainFigure, sideNote } from './progressTexts';

type Case = {
  goal: Partial<Goal>;
  measured?: Partial<GoalProgress>;
  /**
   * In the order of mainFigure, sideNote and cardFigures.
   */
  says: [main: string, side: string, short: string];
};

it.each<Case>([
  {
    goal: {},
    measured: { current: 250, fraction: 0.25 },
    says: ['+$250.00', '25% · this month', '+$250.00 of $1,000.00'],
  },
  {
    goal: { repeat: false },
    measured: { status: 'notStarted', from: '2026-07-01', to: '2026-07-31' },
    says: ['Starts 1 Jul 2026', '0% · 51 days left', 'starts 1 Jul 2026'],
  },
  {
    goal: { end: '2026-06-11', repeat: false, type: 'winRate', target: 60 },
    measured: { to: '2026-06-11' },
    says: ['No trades yet', '0% · 1 day left', 'no trades yet'],
  },
  {
    goal: { end: '2026-06-09', repeat: false, type: 'streak', target: 4 },
    measured: { current: 1, fraction: 0.25 },
    says: ['1 day', '25% · goal 4', '1 of 4 days'],
  },
  {
    goal: { type: 'maxLoss' },
    measured: { current: 3, of: 4, worst: { day: '2026-06-02', value: -1200 } },
    says: ['3 of 4 days', '-$1,200.00 · 2 Jun 2026', 'kept on 3 of 4 days'],
  },
  {
    goal: { type: 'propBlown', target: 1, repeat: false },
    measured: { current: 2, to: '2026-06-10' },
    says: ['2 accounts', 'at most 1 account · last day', '2 accounts of 1 account'],
  },
  {
    goal: { type: 'propReturn', target: 100, repeat: false },
    measured: { to: '2026-05-31' },
    says: ['No fees yet', 'goal 100% · ended 31 May 2026', 'no fees yet'],
  },
])('says $says', ({ goal, measured, says }) => {
  // The defaults describe June 2026 with nothing measured yet. measured is spread last, so its
  // fields win.
  const progress: GoalProgress = {
    goal: testGoal(goal),
    from: '2026-06-01',
    to: '2026-06-30',
    current: null,
    of: 0,
    fraction: 0,
    reached: false,
    status: 'onTrack',
    ...measured,
  };
  // Today is 2026-06-10, which the day counts rest on: an end on 2026-07-31 leaves 20 days of June
  // and 31 of July, so 51. An end on the 11th leaves 1 day, one on the 10th is the last day, and
  // one on 31 May has ended.
  expect([mainFigure(progress), sideNote(progress, '2026-06-10'), cardFigures(progress)]).toEqual(says);
});

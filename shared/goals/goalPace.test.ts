/*
 * Tests the pace of a profit goal and the history of its periods on the same few trades, listed
 * newest first. Each case names its own today, which decides what counts: trades after it are left
 * out, so the large one of the 28th shows up only in the late cases.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { goalHistory } from './goalHistory';
import { goalPace } from './goalPace';
import { contextOn, testGoal } from './testGoal';

const result = (day: string, grossPnl: number, account = 'Live') =>
  testTrade({ entryTime: `${day}T10:00:00`, grossPnl, account });

// March 2026 has 31 days, 22 of them weekdays; the 28th and 29th are a weekend.
const trades = [
  result('2026-03-28', 9000),
  result('2026-03-03', 100.1),
  result('2026-03-02', 200.2),
  result('2026-02-27', 50),
];

// Today counts as a day left until it has a trade. On the 28th, which has one, only Sunday the
// 29th remains: no weekday to divide by, hence null. Before the goal begins no day has gone by, so
// the projection is 0 instead of a division by zero.
it.each([
  {
    today: '2026-02-28',
    goal: { start: '2026-03-01', repeat: false, end: '2026-03-31' },
    pace: { dayNumber: 0, expected: 0, projected: 0, daysLeft: 31, tradingDaysLeft: 22, neededPerDay: 45.45 },
  },
  {
    today: '2026-03-01',
    goal: {},
    pace: { dayNumber: 1, totalDays: 31, expected: 32.26, remaining: 1000, neededAtStart: 45.45, tradingDaysLeft: 22 },
  },
  {
    // 300.30 ÷ 10 × 31; 699.70 over the 16 weekdays from the 10th on, which has no trade yet.
    today: '2026-03-10',
    goal: {},
    pace: { dayNumber: 10, expected: 322.58, remaining: 699.7, projected: 930.93, neededPerDay: 43.73 },
  },
  // 799.80 over the 21 weekdays after today, which was traded.
  { today: '2026-03-02', goal: {}, pace: { daysLeft: 29, tradingDaysLeft: 21, neededPerDay: 38.09 } },
  {
    today: '2026-03-28',
    goal: { end: '2026-03-29', start: '2026-03-01', repeat: false },
    pace: { daysLeft: 1, tradingDaysLeft: 0, neededPerDay: null },
  },
  {
    today: '2026-03-02',
    goal: { period: 'day' as const },
    pace: { dayNumber: 1, totalDays: 1, daysLeft: 0, neededPerDay: null, projected: 200.2 },
  },
  { today: '2026-03-31', goal: {}, pace: { daysLeft: 1, remaining: 0, projected: 9300.3, neededPerDay: 0 } },
])('paces a goal on $today', ({ today, goal, pace }) => {
  // Compares just the fields that a case lists; the rest of the pace may be anything.
  expect(goalPace(testGoal(goal), trades, contextOn(today))).toMatchObject(pace);
});

it('runs the result on up to today', () => {
  const { days, cumulative, trades: counted } = goalPace(testGoal(), trades, contextOn('2026-03-04'));
  expect(days.length).toBe(31);
  // The 4th has no trade and repeats 300.3, while days after today are null, so that a chart can
  // end there.
  expect(cumulative.slice(0, 6)).toEqual([0, 200.2, 300.3, 300.3, null, null]);
  // The trade of 27 February lies before the range and the one of the 28th after today.
  expect(counted).toEqual(trades.slice(1, 3));
});

it('tells the last periods, the current one up to today', () => {
  // The goal's start is ignored here: March still includes the 200.2 of the 2nd, and without it
  // the target of 300.3 would not be reached.
  const history = goalHistory(testGoal({ target: 300.3, start: '2026-03-03' }), trades, contextOn('2026-03-15'));
  expect(history).toHaveLength(12);
  expect(history[0]?.from).toBe('2025-04-01');
  expect(history.slice(-2)).toEqual([
    { from: '2026-02-01', result: 50, reached: false, missed: true },
    { from: '2026-03-01', result: 300.3, reached: true, missed: false },
  ]);
  expect(goalHistory(testGoal({ accounts: ['Other'] }), trades, contextOn('2026-03-15'), 1)[0]?.result).toBe(0);
});

it.each([
  { name: 'from the first trade to the current month', trades, missed: ['2026-02-01'] },
  {
    name: 'in every month since an older trade',
    trades: [...trades, result('2024-01-08', 50)],
    missed: ['2025-12-01', '2026-01-01', '2026-02-01'],
  },
  { name: 'without a trade', trades: [], missed: [] },
])('tells the months missed $name', ({ trades, missed }) => {
  // Four periods run from December to March. An older trade outside them still sets where missing
  // can begin, and the current month is never missed, as it isn't over.
  const history = goalHistory(testGoal(), trades, contextOn('2026-03-15'), 4);
  expect(history.filter((entry) => entry.missed).map(({ from }) => from)).toEqual(missed);
});

/*
 * Checks a month's calendar rows against six trades, one a day, set around both edges of March
 * 2025. The helper `rowsWith` varies the two display switches while week start, R mode and unit
 * stay fixed, so a difference between two calls comes from the switches alone.
 */
import { expect, it } from 'vitest';
import type { ResultUnit } from '../trades/resultUnit';
import { calendarRows } from './calendarRows';
import { testTrade } from './testTrade';
import { tradesByDay } from './tradesByDay';

// March 2025 begins on a Saturday and ends on a Monday.
const byDay = tradesByDay(
  (
    [
      ['2025-02-28', -1000],
      ['2025-03-01', 50],
      ['2025-03-04', 200],
      ['2025-03-05', -100],
      ['2025-03-31', 30],
      ['2025-04-01', 70],
    ] as const
  ).map(([day, grossPnl], place) => testTrade({ id: place + 1, entryTime: `${day}T10:00:00`, grossPnl })),
);
const choices = { weekStart: 'monday', rMode: 'net', unit: 'dollars' as ResultUnit } as const;

function rowsWith(showWeekends: boolean, fullWeeks: boolean) {
  return calendarRows(byDay, '2025-03', { ...choices, showWeekends, fullWeeks });
}

it('totals all seven days of a week, shown or not', () => {
  expect(rowsWith(false, false).map(({ week, total }) => [week, total.result])).toEqual([
    ['2025-03-03', 100],
    ['2025-03-10', 0],
    ['2025-03-17', 0],
    ['2025-03-24', 0],
    ['2025-03-31', 100], // 30 on Monday, 70 in April
  ]);
  // Friday's -1000 in February and Saturday's 50 make -950, although the February day is not drawn
  // here.
  expect(rowsWith(true, false)[0]).toMatchObject({ week: '2025-02-24', total: { result: -950 } });
});

it('leaves the places of the neighbouring months empty unless weeks are full', () => {
  // A null place read through `day?.day` gives undefined, which is also what the five slots of
  // `Array.from` hold.
  expect(rowsWith(true, false)[0]?.days.map((day) => day?.day)).toEqual([
    ...Array.from({ length: 5 }),
    '2025-03-01',
    '2025-03-02',
  ]);
  // The -1000 is now the largest result drawn, so its tint is the full 5 + 11 = 16.
  expect(rowsWith(true, true)[0]?.days[4]).toMatchObject({ day: '2025-02-28', inMonth: false, tint: 16 });
});

it('holds tints against the largest day of the view', () => {
  const tints = (full: boolean) => rowsWith(true, full)[1]?.days.map((day) => day?.tint);
  expect(tints(false)).toEqual([5, 16, 11, 5, 5, 5, 5]); // 5 + 11 × 100 / 200 = 10.5
  expect(tints(true)).toEqual([5, 7, 6, 5, 5, 5, 5]); // 5 + 11 × 200 / 1000 = 7.2
});

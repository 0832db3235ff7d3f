/*
 * Checks which years get a row, what a month within a year sums up to, and which numbers of years
 * are accepted.
 */
import { expect, it } from 'vitest';
import { testTrade } from './testTrade';
import { isYearCount, yearlyPerformance } from './yearlyPerformance';

/**
 * No trade falls in 2023 or 2025, and the one of 2026 lies after the year passed below, so it must
 * not show up.
 */
const trades = ['2022-05-02', '2024-01-10', '2024-01-11', '2026-01-05'].map((day, place) =>
  testTrade({ id: place + 1, entryTime: `${day}T10:00:00`, grossPnl: 10 }),
);

it.each([
  { count: 'all' as const, years: { 2025: 0, 2024: 2, 2023: 0, 2022: 1 } },
  { count: 2, years: { 2025: 0, 2024: 2 } },
])('shows the years up to this one: $count', ({ count, years }) => {
  const rows = yearlyPerformance(trades, 'net', 'dollars', 2025, count);
  // An object compares the counts without their order; the places used below hold the rows to
  // newest first.
  expect(Object.fromEntries(rows.map(({ period, trades: list }) => [period, list.length]))).toEqual(years);
  expect(rows[1]?.months[0]).toMatchObject({ period: '2024-01', summary: { result: 20 } });
  expect(rows[0]?.summary).toBeNull();
});

it('takes a number of years from 1 to 50, or all', () => {
  expect([1, 50, 'all', 0, 51, 2.5, 'five', null].filter(isYearCount)).toEqual([1, 50, 'all']);
});

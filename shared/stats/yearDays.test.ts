/*
 * Checks the figures of chosen months day by day: rounded results, green and red days, the best
 * and the worst day, and days without a result. The trades take the real path through tradesByDay
 * and tradeResult, so the grouping and the choice of unit are covered along with the sums.
 */
import { describe, expect, it } from 'vitest';
import { tradeResult } from '../trades/resultUnit';
import type { StoredTrade } from '../trades/trade';
import { testTrade } from './testTrade';
import { tradesByDay } from './tradesByDay';
import { yearDays } from './yearDays';

const on = (day: string, ...results: number[]): StoredTrade[] =>
  results.map((grossPnl) => testTrade({ entryTime: `${day}T10:00:00`, grossPnl }));
const inDollars = (trades: StoredTrade[], months: string[]) =>
  yearDays(tradesByDay(trades), months, 'dollars', (trade) => tradeResult(trade, 'dollars', 'net'));

describe('yearDays', () => {
  it('counts a day that comes out even as neither green nor red', () => {
    // In floating point such a sum can miss 0 by a tiny fraction, and unrounded that would make
    // the day green or red. In the same way 0.1 + 0.2 gives slightly more than 0.3.
    const flat = on('2025-03-05', 21.74, -10, -11.74);
    expect(inDollars([...flat, ...on('2025-03-06', 0.1, 0.2)], ['2025-03'])).toMatchObject({
      days: new Map([
        ['2025-03-05', { trades: 3, net: 0 }],
        ['2025-03-06', { trades: 2, net: 0.3 }],
      ]),
      totals: new Map([['2025-03', 0.3]]),
      scale: 1,
      green: 1,
      red: 0,
      worst: null,
    });
  });

  it('names of equal days the older month’s, and within a month the first in the list', () => {
    const newestFirst = [...on('2025-03-20', 50, -9), ...on('2025-03-03', 41), ...on('2025-02-03', 41)];
    // 20 March makes 50 - 9 = 41, as much as 3 March, and is met first in the list.
    expect(inDollars(newestFirst, ['2025-03']).best?.day).toBe('2025-03-20');
    // The months are walked in the order passed, so February's 41 is found before March's equal
    // days, though it stands last in the list.
    expect(inDollars(newestFirst, ['2025-02', '2025-03']).best?.day).toBe('2025-02-03');
  });

  it('names the best and the worst day, wherever they stand', () => {
    // The days run from 3 to 8 March; both extremes fall in the middle, so taking the first or the
    // last day of a sign would fail.
    const trades = [10, -20, 70, -60, 30, -40].flatMap((result, place) => on(`2025-03-0${place + 3}`, result));
    expect(inDollars(trades, ['2025-03'])).toMatchObject({ best: { result: 70 }, worst: { result: -60 } });
  });

  it('keeps a day without R apart from every sum', () => {
    const trades = tradesByDay(on('2025-03-05', 100));
    // The day keeps its count of trades, but its net is null and not 0, and the month gets no
    // total at all.
    expect(yearDays(trades, ['2025-03'], 'r', (trade) => tradeResult(trade, 'r', 'net'))).toMatchObject({
      days: new Map([['2025-03-05', { trades: 1, net: null }]]),
      totals: new Map(),
      green: 0,
    });
  });
});

/*
 * Checks that the summaries of a list, a month, a year, the weekdays and the markets agree on
 * rounding and on what counts as won or lost. Sums have to keep the fractions of a cent that
 * single trades bring, while a day is judged by the result it is shown with. The trades come from
 * `testTrade`, so each test names just the fields it depends on.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { addDays } from '../time/tradingDay';
import { resultOf } from '../trades/resultUnit';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../trades/risk';
import { consistencyStats } from './consistencyStats';
import { monthDays } from './monthDays';
import { streaks } from './streaks';
import { summarize } from './summarize';
import { symbolTotals } from './symbolTotals';
import { testTrade, tradesOf } from './testTrade';
import { tradesByDay } from './tradesByDay';
import { weekdayTotals } from './weekdayTotals';
import { yearDays } from './yearDays';

// The risk settings outlive a test. With the tolerance of $10 left in place, the losses of one
// dollar further down would count as breakeven.
afterEach(() => setRiskSettings(DEFAULT_RISK_SETTINGS));

it('sums winners and losers alone, and R of every trade that has a risk', () => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 10, breakevenUnit: 'dollars' });
  const trades = [
    testTrade({ grossPnl: -100, riskOverride: 100, exitTime: '2025-03-03T10:01:00' }),
    testTrade({ grossPnl: 5, riskOverride: 10, exitTime: '2025-03-03T10:02:00', direction: 'short' }),
    testTrade({ grossPnl: 300, exitTime: '2025-03-03T10:03:00' }),
  ];
  // These stay the same in both units. `r` is -100 / 100 + 5 / 10 = -0.5, breakeven trade
  // included, and `winRate` is one win out of two decided trades.
  const counts = { trades: 3, long: 2, short: 1, r: -0.5, withRisk: 2, winRate: 0.5 };
  // The $5 lie within the tolerance and add nothing: 300 - 100 = 200.
  expect(summarize(trades, 'net')).toEqual({ ...counts, result: 200, resultDrawdown: 100 });
  // The winner of $300 has no risk and drops out, and the breakeven 0.5R isn't added, which leaves
  // -1.
  expect(summarize(trades, 'net', 'r')).toEqual({ ...counts, result: -1, resultDrawdown: 1 });
  expect(summarize(tradesOf(100), 'net', 'r')).toMatchObject({ r: null, result: null, resultDrawdown: null });
});

describe('in R, of many trades that are each shown as 0.00R', () => {
  // A dollar lost on each of three hundred days, with $300 at risk.
  const trades = Array.from({ length: 300 }, (_, place) => {
    // One trade a day, from March into December, so that May is covered in full.
    const entryTime = `${addDays('2025-03-03', place)}T10:00:00`;
    return testTrade({ id: place + 1, entryTime, grossPnl: -1, riskOverride: 300 });
  });
  const byDay = tradesByDay(trades);
  const value = resultOf('r', 'net');

  it('sums up what they lost', () => {
    // Each trade is -1 / 300, about -0.0033R. Rounded one by one they would add up to 0.
    expect(summarize(trades, 'net', 'r')).toMatchObject({ r: -1, result: -1, resultDrawdown: 1 });
    expect(yearDays(byDay, ['2025-05'], 'r', value).totals).toEqual(new Map([['2025-05', -0.1]])); // 31 / 300
    expect(weekdayTotals(trades, value).map(({ total }) => total)).toContain(-0.14); // 42 or 43 / 300
    expect(symbolTotals(trades, value)[0]?.total).toBe(-1);
  });

  it('calls no day of them won or lost', () => {
    // The days still count as days, though none is green or red.
    expect(consistencyStats(trades, value)).toMatchObject({ days: 300, winningDays: 0, losingDays: 0 });
    expect(yearDays(byDay, ['2025-05'], 'r', value)).toMatchObject({ green: 0, red: 0, worst: null });
    expect(monthDays(byDay, '2025-05', 'net', 'r')).toMatchObject({ days: 31, green: 0, red: 0 });
    expect(streaks(trades, value).losingDays.days).toEqual([]);
  });
});

// Rounding the sum first would give 2.77 / 2 = 1.385, shown as 1.39.
it('averages the days of a month in R by what they came to in full', () => {
  const trades = [138.3, 138.4].map((grossPnl, place) =>
    testTrade({ entryTime: `2025-03-0${place + 3}T10:00:00`, grossPnl, riskOverride: 100 }),
  );
  expect(monthDays(tradesByDay(trades), '2025-03', 'net', 'r').average).toBe(1.38); // 2.767 / 2, not 2.77 / 2
});

it('ranks the days of a month, and counts days that cancel out as nothing on average', () => {
  const day = (date: string, grossPnl: number) => testTrade({ entryTime: `${date}T10:00:00`, grossPnl });
  // The trade of April 1st must stay out of March, where it would be the best day.
  const byDay = tradesByDay([day('2025-03-06', 29.99), day('2025-03-04', -30), day('2025-04-01', 500)]);
  expect(monthDays(byDay, '2025-03', 'net')).toEqual({
    days: 2,
    green: 1,
    red: 1,
    dayWinRate: 0.5,
    best: { day: '2025-03-06', result: 29.99 },
    worst: { day: '2025-03-04', result: -30 },
    average: 0, // -0.01 / 2, halves up
  });
  // Neither pair is given in date order. Among equals the earlier day is the best and the later
  // one the worst.
  const tied = tradesByDay([
    day('2025-05-02', 10),
    day('2025-05-01', 10),
    day('2025-05-06', -10),
    day('2025-05-05', -10),
  ]);
  expect(monthDays(tied, '2025-05', 'net')).toMatchObject({
    best: { day: '2025-05-01' },
    worst: { day: '2025-05-06' },
  });
});

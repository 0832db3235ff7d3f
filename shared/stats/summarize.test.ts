import { afterEach, expect, it } from 'vitest';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../trades/risk';
import { monthDays } from './monthDays';
import { summarize } from './summarize';
import { testTrade, tradesOf } from './testTrade';
import { tradesByDay } from './tradesByDay';

afterEach(() => setRiskSettings(DEFAULT_RISK_SETTINGS));

it('sums winners and losers alone, and R of every trade that has a risk', () => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 10, breakevenUnit: 'dollars' });
  const trades = [
    testTrade({ grossPnl: -100, riskOverride: 100, exitTime: '2025-03-03T10:01:00' }),
    testTrade({ grossPnl: 5, riskOverride: 10, exitTime: '2025-03-03T10:02:00', direction: 'short' }),
    testTrade({ grossPnl: 300, exitTime: '2025-03-03T10:03:00' }),
  ];
  const counts = { trades: 3, long: 2, short: 1, r: -0.5, winRate: 0.5 };
  expect(summarize(trades, 'net')).toEqual({ ...counts, result: 200, resultDrawdown: 100 });
  expect(summarize(trades, 'net', 'r')).toEqual({ ...counts, result: -1, resultDrawdown: 1 });
  expect(summarize(tradesOf(100), 'net', 'r')).toMatchObject({ r: null, result: null, resultDrawdown: null });
});

it('ranks the days of a month, and counts days that cancel out as nothing on average', () => {
  const day = (date: string, grossPnl: number) => testTrade({ entryTime: `${date}T10:00:00`, grossPnl });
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

import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../../../shared/time/tradingDay';
import { backtestStart } from './backtestTime';

const TUESDAY = '2026-06-02';

it.each([
  { name: 'at the time used last', remembered: '14:05:30', expected: '2026-06-02T14:05:30' },
  { name: 'on the evening before, where the day began', remembered: '19:30:00', expected: '2026-06-01T19:30:00' },
  { name: 'with the first trade before any backtest', remembered: '', expected: '2026-06-01T20:15:10' },
])('starts $name', ({ remembered, expected }) => {
  setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 }, 'America/New_York');
  const trades = ['2026-06-02T09:31:00', '2026-06-01T20:15:10.250'].map((entryTime) => testTrade({ entryTime }));
  expect(backtestStart(TUESDAY, trades, remembered)).toBe(expected);
});

/*
 * Checks which start is proposed for a trading day, and which chosen times are worth remembering
 * for other days.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../../shared/stats/testTrade';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../../../shared/time/tradingDay';
import { backtestStart, rememberedTime } from './backtestTime';

const TUESDAY = '2026-06-02';
/**
 * The trade listed second was entered first, so list order can't pass for entry order. Its
 * fraction has to be cut off.
 */
const trades = ['2026-06-02T09:31:00', '2026-06-01T20:15:10.250'].map((entryTime) => testTrade({ entryTime }));

it.each([
  { name: 'at the time used last', remembered: '14:05:30', expected: '2026-06-02T14:05:30' },
  { name: 'on the evening before, where the day began', remembered: '19:30:00', expected: '2026-06-01T19:30:00' },
  { name: 'with the first trade before any backtest', remembered: '', expected: '2026-06-01T20:15:10' },
])('starts $name', ({ remembered, expected }) => {
  // The day begins at 18:00, so 19:30 on June 1 already belongs to June 2.
  setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 }, 'America/New_York');
  expect(backtestStart(TUESDAY, trades, remembered)).toBe(expected);
});

// No trading day is set here, since only the clock part of the proposal is compared. The time
// before is tried first, which is why the last case keeps it.
it.each([
  { name: 'nothing of the day’s own time', time: '20:15:10', before: '', expected: '' },
  { name: 'another time', time: '14:05:30', before: '', expected: '14:05:30' },
  { name: 'nothing once the day’s own time is chosen again', time: '20:15:10', before: '14:05:30', expected: '' },
  { name: 'a time that is the day’s own by chance', time: '20:15:10', before: '20:15:10', expected: '20:15:10' },
])('remembers $name', ({ time, before, expected }) => {
  expect(rememberedTime(time, TUESDAY, trades, before)).toBe(expected);
});

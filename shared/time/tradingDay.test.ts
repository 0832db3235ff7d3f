import { describe, expect, it } from 'vitest';
import {
  DEFAULT_TRADING_DAY,
  isTradingDaySettings,
  nextTradingDayStart,
  setTradingDay,
  type TradingDaySettings,
  tradingDayAt,
  tradingDayOf,
} from './tradingDay';

const rules = (changes: Partial<TradingDaySettings> = {}) => ({ ...DEFAULT_TRADING_DAY, ...changes });
const evening = rules({ startMinute: 1080, startZone: 'market' });

// First, while no test has set rules yet.
it('takes the recorded day while no rules are active', () => {
  expect(tradingDayOf('2024-03-10T10:00:00')).toBe('2024-03-10');
  expect(tradingDayAt(0)).toBeNull();
});

describe('tradingDayOf', () => {
  it.each([
    { name: 'Saturday stays', rules: rules(), time: '2024-03-09T23:59:00', day: '2024-03-09' },
    { name: 'Sunday counts on Monday', rules: rules(), time: '2024-03-10T10:00:00', day: '2024-03-11' },
    {
      name: 'unless told not to',
      rules: rules({ sundayAsMonday: false }),
      time: '2024-03-10T10:00:00',
      day: '2024-03-10',
    },
    // Chicago is an hour behind New York.
    { name: '18:30 in New York opens tomorrow', rules: evening, time: '2024-01-08T17:30:00', day: '2024-01-09' },
    { name: '17:59 in New York does not', rules: evening, time: '2024-01-08T16:59:00', day: '2024-01-08' },
    { name: 'Friday evening is Saturday', rules: evening, time: '2024-01-12T17:30:00', day: '2024-01-13' },
    {
      name: "the platform's own clock",
      rules: rules({ startMinute: 1080 }),
      time: '2024-01-08T17:30:00',
      day: '2024-01-08',
    },
    { name: 'a morning start', rules: rules({ startMinute: 480 }), time: '2024-01-09T07:59:00', day: '2024-01-08' },
    {
      name: 'the morning start itself',
      rules: rules({ startMinute: 480 }),
      time: '2024-01-09T08:00:00',
      day: '2024-01-09',
    },
    { name: 'a text that is no time', rules: evening, time: 'unknown', day: 'unknown' },
  ])('$name', ({ rules, time, day }) => {
    setTradingDay(rules, 'America/Chicago');
    expect(tradingDayOf(time)).toBe(day);
  });
});

it('forgets worked-out days when the rules or the zone change', () => {
  const time = '2024-01-08T17:30:00';
  setTradingDay(evening, 'America/Chicago');
  expect(tradingDayOf(time)).toBe('2024-01-09');
  setTradingDay(evening, 'America/New_York');
  expect(tradingDayOf(time)).toBe('2024-01-08');
  setTradingDay(rules({ startMinute: 1020 }), 'America/New_York');
  expect(tradingDayOf(time)).toBe('2024-01-09');
});

it('finds the trading day of an instant and the start of the next', () => {
  setTradingDay(evening, 'Europe/Berlin');
  const at = (time: string) => Date.parse(time);
  expect(tradingDayAt(at('2024-01-08T22:59:59Z'))).toBe('2024-01-08');
  expect(tradingDayAt(at('2024-01-08T23:00:00Z'))).toBe('2024-01-09');
  expect(nextTradingDayStart(at('2024-01-08T22:59:59Z'), evening, 'UTC')).toBe(at('2024-01-08T23:00:00Z'));
  expect(nextTradingDayStart(at('2024-01-08T23:00:00Z'), evening, 'UTC')).toBe(at('2024-01-09T23:00:00Z'));
  // The night in which New York's clocks go forward is an hour shorter.
  expect(nextTradingDayStart(at('2024-03-09T23:00:00Z'), evening, 'UTC')).toBe(at('2024-03-10T22:00:00Z'));
  expect(nextTradingDayStart(at('2024-01-08T12:00:00Z'), rules(), 'Asia/Tokyo')).toBe(at('2024-01-08T15:00:00Z'));
});

it('checks trading-day settings', () => {
  expect(isTradingDaySettings(rules({ platformZone: 'Europe/Berlin' }))).toBe(true);
  expect(isTradingDaySettings(rules({ platformZone: 'Berlin' }))).toBe(false);
  expect(isTradingDaySettings(rules({ startMinute: 1440 }))).toBe(false);
});

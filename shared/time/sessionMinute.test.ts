import { expect, it } from 'vitest';
import { inRange } from './inRange';
import { sessionMinute } from './sessionMinute';
import { DEFAULT_SESSIONS, localDefaultSessions } from './sessionTimes';
import { DEFAULT_TRADING_DAY, setTradingDay } from './tradingDay';

const [JANUARY, BETWEEN_THE_CHANGES] = ['2024-01-10T12:00:00Z', '2024-03-20T12:00:00Z'];
it.each([
  ['Europe/Berlin', '2024-01-15T15:45:00', 'New York AM'],
  // 09:45 in New York, where summer time began ten days before.
  ['Europe/Berlin', '2024-03-20T14:45:00', 'New York AM'],
  ['Europe/Berlin', '2024-03-20T17:30:00', 'New York PM'],
  ['Europe/Berlin', '2024-10-30T14:15:00', 'London'],
  // Tokyo has no summer time: New York's morning moves there by an hour twice a year.
  ['Asia/Tokyo', '2024-07-02T22:45:00', 'New York AM'],
  ['Asia/Tokyo', '2024-01-16T23:45:00', 'New York AM'],
  ['America/New_York', '2024-03-20T09:45:00', 'New York AM'],
  // 03:30 in New York, which is on summer time for an hour before Chicago.
  ['America/Chicago', '2024-03-10T01:30:00', 'London'],
])('sorts an entry in %s at %s into the usual session %s all year round', (zone, entryTime, label) => {
  setTradingDay({ ...DEFAULT_TRADING_DAY, platformZone: zone }, 'UTC');
  for (const now of [JANUARY, BETWEEN_THE_CHANGES]) {
    const sessions = localDefaultSessions(Date.parse(now), zone);
    const minute = sessionMinute(sessions)({ entryTime });
    expect(sessions.filter((session) => inRange(minute, session)).map((session) => session.label)).toEqual([label]);
  }
});

it("holds the trader's own sessions against the platform's clock", () => {
  setTradingDay({ ...DEFAULT_TRADING_DAY, platformZone: 'Europe/Berlin' }, 'UTC');
  expect(sessionMinute(DEFAULT_SESSIONS)({ entryTime: '2024-03-20T14:45:00' })).toBe(14 * 60 + 45);
});

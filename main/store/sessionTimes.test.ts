/*
 * Follows session times from the defaults to the trader's own and back, as minutes of the day on
 * the platform's clock. The platform's zone is set first, since both reading and saving depend on
 * it. Saving the usual times must leave nothing stored, and the tests see this by reading the
 * usual ones again. The second test fixes the date, because the distance between two zones changes
 * during the year.
 */
import { beforeEach, expect, it } from 'vitest';
import { DEFAULT_SESSIONS } from '../../shared/time/sessionTimes';
import { DEFAULT_TRADING_DAY } from '../../shared/time/tradingDay';
import { type Journal, openDatabase } from './database';
import { getSessionTimes, setSessionTimes } from './sessionTimes';
import { setTradingDay } from './settings';

let journal: Journal;
beforeEach(() => {
  journal = openDatabase(':memory:');
  // Vitest runs the returned function after each test, which closes the database.
  return () => journal.close();
});

it('moves the usual sessions to the clock that trades are recorded on', () => {
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/New_York' });
  expect(getSessionTimes(journal)).toMatchObject(DEFAULT_SESSIONS);
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/Chicago' });
  const usual = getSessionTimes(journal);
  // Chicago is an hour behind New York, so 09:30 to 12:00 there becomes 08:30 to 11:00, or 510 to
  // 660.
  expect(usual[2]).toEqual({ label: 'New York AM', from: 510, to: 660, ahead: -60 });

  // The trader's own times stay, until they are given up.
  setSessionTimes(journal, [...DEFAULT_SESSIONS]);
  expect(getSessionTimes(journal)).toEqual(DEFAULT_SESSIONS);
  setSessionTimes(journal, null);
  expect(getSessionTimes(journal)).toEqual(usual);

  // One changed and changed back, as the window sends them.
  setSessionTimes(journal, usual.with(0, { label: 'Asia', from: 1000, to: 120 }));
  // Once stored, the untouched sessions no longer have `ahead`. The comparison with the usual
  // times has to work without it, or changing Asia back below wouldn't clear the setting.
  expect(getSessionTimes(journal)[2]).toEqual({ label: 'New York AM', from: 510, to: 660 });
  setSessionTimes(journal, getSessionTimes(journal).with(0, { label: 'Asia', from: 1020, to: 120 }));
  expect(getSessionTimes(journal)).toEqual(usual);
});

it('keeps the untouched sessions as they are for most of the year when one is changed between two clock changes', () => {
  // New York is on summer time by this date and London isn't yet, so they are four hours apart
  // instead of five: 09:30 is 13:30, or 810, rather than 870.
  const march = new Date('2026-03-20T12:00:00Z');
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'Europe/London' });
  const usual = getSessionTimes(journal, march);
  expect(usual[2]).toMatchObject({ from: 810, to: 960 });
  // Only Asia's start is the trader's. Its end, 420, is still the usual one for March, so it is
  // stored as 480 like the other untouched times.
  setSessionTimes(journal, usual.with(0, { label: 'Asia', from: 1260, to: 420 }), march);
  expect(getSessionTimes(journal, march)).toEqual([
    { label: 'Asia', from: 1260, to: 480 },
    { label: 'London', from: 480, to: 870 },
    { label: 'New York AM', from: 870, to: 1020 },
    { label: 'New York PM', from: 1020, to: 1320 },
  ]);
  // Back to the usual time of most of the year, nothing is the trader's own any more.
  setSessionTimes(journal, getSessionTimes(journal, march).with(0, { label: 'Asia', from: 1380, to: 480 }), march);
  expect(getSessionTimes(journal, march)).toEqual(usual);
  for (const { from, to, kept } of [
    { from: 480, to: 810, kept: 870 },
    // It would be over before it begins.
    { from: 420, to: 480, kept: 480 },
  ]) {
    // In March London usually runs from 420 to 810. In the first case the untouched end moves to
    // 870; in the second the untouched start would move to 480 and meet the end, so it stays at
    // 420.
    setSessionTimes(journal, usual.with(1, { label: 'London', from, to }), march);
    expect(getSessionTimes(journal, march)[1]).toEqual({ label: 'London', from, to: kept });
  }
});

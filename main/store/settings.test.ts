import { beforeEach, describe, expect, it } from 'vitest';
import { DEFAULT_AUTO_IMPORT } from '../../shared/settings/autoImport';
import { DAY_CHOICES } from '../../shared/time/dayChoices';
import { DEFAULT_SESSIONS } from '../../shared/time/sessionTimes';
import { DEFAULT_TRADING_DAY } from '../../shared/time/tradingDay';
import { type Journal, openDatabase } from './database';
import {
  beginTradingDay,
  getAccountLogos,
  getAllowReimport,
  getAutoImport,
  getDashboardNotes,
  getPostExitSettings,
  getSessionTimes,
  getStudySync,
  getTradingDay,
  getWindowSettings,
  isSetupDone,
  markSetupDone,
  readSetting,
  setAccountLogo,
  setDashboardNotes,
  setSessionTimes,
  setTradingDay,
  writeSetting,
} from './settings';
import { deleteTrades } from './trades/deletedTrades';
import { addTrade } from './trades/handEntry';

let journal: Journal;
beforeEach(() => {
  journal = openDatabase(':memory:');
  return () => journal.close();
});

const storeText = (key: string, text: string) =>
  journal.prepare('INSERT OR REPLACE INTO app_settings (key, value) VALUES (?, ?)').run(key, text);

it('answers what was stored last', () => {
  const settings = { ...DEFAULT_TRADING_DAY, startMinute: 1080 };
  setTradingDay(journal, DEFAULT_TRADING_DAY);
  setTradingDay(journal, settings);
  expect(getTradingDay(journal)).toEqual(settings);
});

describe('a record stored by an older version', () => {
  it('gains the fields it lacks', () => {
    writeSetting(journal, 'window', { alwaysOnTop: true });
    expect(getWindowSettings(journal)).toEqual({ alwaysOnTop: true, spellCheck: 'en-US' });
  });

  it('keeps its trading days on New York time', () => {
    const older = { startMinute: 1020, platformZone: '', sundayAsMonday: true };
    writeSetting(journal, 'tradingDay', older);
    expect(getTradingDay(journal)).toEqual({ ...older, startZone: 'market' });
  });

  it('follows the folder of the file that it imported', () => {
    writeSetting(journal, 'autoImport', { enabled: true, path: 'C:\\SierraChart\\Saved\\Trades.txt' });
    expect(getAutoImport(journal)).toEqual({
      enabled: true,
      folder: 'C:\\SierraChart\\Saved',
      confirm: true,
      extraFolders: [],
    });
    writeSetting(journal, 'autoImport', { enabled: 'yes', path: '' });
    expect(getAutoImport(journal)).toEqual(DEFAULT_AUTO_IMPORT);
  });
});

it('answers the default for values that do not fit', () => {
  storeText('tradingDay', '{"startMinute":');
  writeSetting(journal, 'postExit', { capMinutes: -1 });
  writeSetting(journal, 'dashboardNotes', 5);
  writeSetting(journal, 'sessions', []);
  writeSetting(journal, 'studySync', { enabled: 'no' });
  writeSetting(journal, 'deletedTrades', { allowReimport: 'yes' });
  expect(getTradingDay(journal)).toEqual(DEFAULT_TRADING_DAY);
  expect(getPostExitSettings(journal)).toEqual({ capMinutes: 60 });
  expect(getDashboardNotes(journal)).toBe('');
  expect(getSessionTimes(journal).map(({ label }) => label)).toEqual(['Asia', 'London', 'New York AM', 'New York PM']);
  expect(getStudySync(journal)).toEqual({ enabled: true });
  expect(getAllowReimport(journal)).toBe(false);
});

it('moves the usual sessions to the clock that trades are recorded on', () => {
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/New_York' });
  expect(getSessionTimes(journal)).toMatchObject(DEFAULT_SESSIONS);
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/Chicago' });
  const usual = getSessionTimes(journal);
  expect(usual[2]).toEqual({ label: 'New York AM', from: 510, to: 660, ahead: -60 });

  // The trader's own times stay, until they are given up.
  setSessionTimes(journal, [...DEFAULT_SESSIONS]);
  expect(getSessionTimes(journal)).toEqual(DEFAULT_SESSIONS);
  setSessionTimes(journal, null);
  expect(getSessionTimes(journal)).toEqual(usual);

  // One changed and changed back, as the window sends them.
  setSessionTimes(journal, usual.with(0, { label: 'Asia', from: 1000, to: 120 }));
  expect(getSessionTimes(journal)[2]).toEqual({ label: 'New York AM', from: 510, to: 660 });
  setSessionTimes(journal, getSessionTimes(journal).with(0, { label: 'Asia', from: 1020, to: 120 }));
  expect(getSessionTimes(journal)).toEqual(usual);
});

it('keeps the untouched sessions as they are for most of the year when one is changed between two clock changes', () => {
  const march = new Date('2026-03-20T12:00:00Z');
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'Europe/London' });
  const usual = getSessionTimes(journal, march);
  expect(usual[2]).toMatchObject({ from: 810, to: 960 });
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
    setSessionTimes(journal, usual.with(1, { label: 'London', from, to }), march);
    expect(getSessionTimes(journal, march)[1]).toEqual({ label: 'London', from, to: kept });
  }
});

it('keeps one logo for each account', () => {
  const logo = 'data:image/png;base64,AAAA';
  writeSetting(journal, 'accountLogos', { Old: 'data:image/gif;base64,AAAA', Sim1: logo });
  expect(setAccountLogo(journal, 'Live', logo)).toEqual({ Sim1: logo, Live: logo });
  expect(setAccountLogo(journal, 'Sim1', null)).toEqual({ Live: logo });
  expect(setAccountLogo(journal, 'Sim1', null)).toEqual({ Live: logo });
  expect(getAccountLogos(journal)).toEqual({ Live: logo });
});

it('cuts long dashboard notes', () => {
  setDashboardNotes(journal, 'a'.repeat(25_000));
  expect(getDashboardNotes(journal)).toHaveLength(20_000);
});

it('counts the days of a new journal so that no weekend hides a Friday, and leaves those of others', () => {
  const futures = { ...DEFAULT_TRADING_DAY, ...DAY_CHOICES.futures };
  markSetupDone(journal);
  beginTradingDay(journal, 'Asia/Tokyo');
  expect(getTradingDay(journal)).toEqual(DEFAULT_TRADING_DAY);

  journal.exec('DELETE FROM app_settings');
  // The clock of a new PC may still be that of another place.
  beginTradingDay(journal, 'America/Los_Angeles');
  beginTradingDay(journal, 'Asia/Tokyo');
  expect(getTradingDay(journal)).toEqual(futures);
  beginTradingDay(journal, 'America/New_York');
  expect(getTradingDay(journal)).toEqual(futures);
});

it('asks for first-run setup until it was marked done or there are trades', () => {
  expect(isSetupDone(journal)).toBe(false);
  markSetupDone(journal, new Date('2024-01-08T12:00:00Z'));
  expect(isSetupDone(journal)).toBe(true);
  expect(readSetting(journal, 'setup')).toEqual({ done: true, at: '2024-01-08T12:00:00.000Z' });

  journal.exec('DELETE FROM app_settings');
  const exits = [{ quantity: 1, price: 5001, time: '2024-01-08T10:00' }];
  const draft = {
    account: 'Sim1',
    symbol: 'ES',
    direction: 'long' as const,
    entryTime: '2024-01-08T09:30',
    entryPrice: 5000,
    exits,
  };
  const trade = addTrade(journal, { ...draft, grossPnl: null, maxOpenProfit: null, maxOpenLoss: null }, null);
  deleteTrades(journal, [trade?.id ?? 0]);
  expect(isSetupDone(journal)).toBe(true);
});

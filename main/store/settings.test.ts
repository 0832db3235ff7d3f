/*
 * Checks how settings are read back from `app_settings`, above all when the stored record is old,
 * incomplete or malformed. Every test has its own database in memory. Records are written with
 * `writeSetting` or as raw text, past the setters, and then read through the getters, which must
 * answer something usable. The last two tests cover what is decided for a new journal: how its
 * days are counted, and whether first-run setup is still due.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { DEFAULT_AUTO_IMPORT } from '../../shared/settings/autoImport';
import { DAY_CHOICES } from '../../shared/time/dayChoices';
import { DEFAULT_TRADING_DAY } from '../../shared/time/tradingDay';
import { type Journal, openDatabase } from './database';
import { getSessionTimes } from './sessionTimes';
import {
  beginTradingDay,
  getAccountLogos,
  getAllowReimport,
  getAutoImport,
  getDashboardNotes,
  getPostExitSettings,
  getStudySync,
  getTradingDay,
  getWindowSettings,
  isSetupDone,
  keepSetupDone,
  markSetupDone,
  readSetting,
  setAccountLogo,
  setDashboardNotes,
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

/**
 * Stores the text as it is, so that a test can put in JSON that doesn't parse.
 */
const storeText = (key: string, text: string) =>
  journal.prepare('INSERT OR REPLACE INTO app_settings (key, value) VALUES (?, ?)').run(key, text);

it('answers what was stored last', () => {
  const settings = { ...DEFAULT_TRADING_DAY, startMinute: 1080 };
  setTradingDay(journal, DEFAULT_TRADING_DAY);
  // The second save replaces the first, with a day that starts at minute 1080, or 18:00.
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
    // The record has no `startZone`. It is read as 'market', and the three stored fields stay as
    // they were.
    writeSetting(journal, 'tradingDay', older);
    expect(getTradingDay(journal)).toEqual({ ...older, startZone: 'market' });
  });

  it('follows the folder of the file that it imported', () => {
    // This record names a file, where the present one has a folder. The file name is cut off, and
    // the two missing fields are filled in.
    writeSetting(journal, 'autoImport', { enabled: true, path: 'C:\\SierraChart\\Saved\\Trades.txt' });
    expect(getAutoImport(journal)).toEqual({
      enabled: true,
      folder: 'C:\\SierraChart\\Saved',
      confirm: true,
      extraFolders: [],
    });
    // With `enabled` not a boolean and no path to take a folder from, nothing of the record is
    // used.
    writeSetting(journal, 'autoImport', { enabled: 'yes', path: '' });
    expect(getAutoImport(journal)).toEqual(DEFAULT_AUTO_IMPORT);
  });
});

it('answers the default for values that do not fit', () => {
  // The text breaks off in the middle, so the getter must survive a failed parse. The records
  // below parse, but hold values of the wrong type or range.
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

it('keeps one logo for each account', () => {
  const logo = 'data:image/png;base64,AAAA';
  // The GIF entry of 'Old' is missing from each answer below, while the PNG of 'Sim1' is kept.
  writeSetting(journal, 'accountLogos', { Old: 'data:image/gif;base64,AAAA', Sim1: logo });
  expect(setAccountLogo(journal, 'Live', logo)).toEqual({ Sim1: logo, Live: logo });
  expect(setAccountLogo(journal, 'Sim1', null)).toEqual({ Live: logo });
  // Removing a logo that is already gone changes nothing and doesn't throw.
  expect(setAccountLogo(journal, 'Sim1', null)).toEqual({ Live: logo });
  expect(getAccountLogos(journal)).toEqual({ Live: logo });
});

it('cuts long dashboard notes', () => {
  setDashboardNotes(journal, 'a'.repeat(25_000));
  expect(getDashboardNotes(journal)).toHaveLength(20_000);
});

it('counts the days of a new journal so that no weekend hides a Friday, and leaves those of others', () => {
  const futures = { ...DEFAULT_TRADING_DAY, ...DAY_CHOICES.futures };
  // Setup marked as done means the journal isn't new, so the call after it must leave the default
  // trading day alone.
  markSetupDone(journal);
  beginTradingDay(journal, 'Asia/Tokyo');
  expect(getTradingDay(journal)).toEqual(DEFAULT_TRADING_DAY);

  // Clearing the settings removes the setup mark too, which makes the journal count as new again.
  journal.exec('DELETE FROM app_settings');
  // The clock of a new PC may still be that of another place.
  beginTradingDay(journal, 'America/Los_Angeles');
  // A later start may still decide the days: after this call they are those of `futures`, whatever
  // the call before it did. The third call, with New York, leaves them so.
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

  // Without the mark, only trades can show that the journal is in use.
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
  // Deleting moves the trade to the bin and its row stays, so it still counts as a trade here.
  deleteTrades(journal, [trade?.id ?? 0]);
  expect(isSetupDone(journal)).toBe(true);

  // This has to run while the trade's row exists. It records that setup is done, so the answer
  // holds after the last row is removed.
  keepSetupDone(journal);
  journal.exec('DELETE FROM trades');
  expect(isSetupDone(journal)).toBe(true);
});

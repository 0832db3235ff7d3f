/*
 * Tests the window, help, backup and export handlers by sending them JSON through a bridge server,
 * as the page would. Every test gets a new temporary folder, journal and bridge, with the handlers
 * registered anew on them. The host and the mocks are made once for the whole file, so their
 * recorded calls carry over from test to test. Where a dialog is involved, answer() sets the path
 * it gives before the request is sent.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { loadMediaFolder } from '../../screenshots/mediaFolder';
import { type Journal, openDatabase } from '../../store/database';
import { saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { createBridgeServer } from '../bridgeServer';
import { openLog, recentLog } from '../log';
import { registerBackupHandlers } from './backups';
import { registerExportHandlers } from './exports';
import { registerHelpHandlers } from './help';
import { answeringHost } from './testServices';
import { registerWindowHandlers } from './window';

let root = '';
let journal: Journal;
const { host, answer, opened } = answeringHost();
const applied = { onTop: vi.fn(async () => {}), spellCheck: vi.fn(async () => {}) };
const printPdf = vi.fn(async (html: string) => Buffer.from(`PDF of ${html}`));
let bridge = createBridgeServer();

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'kestrune-host-'));
  journal = openDatabase(join(root, 'kestrune.db'));
  bridge = createBridgeServer();
  loadMediaFolder(root);
  const services = {
    ...bridge,
    journal,
    host: {
      ...host,
      folders: { data: root, backups: join(root, 'backups'), home: root, temp: root, downloads: root },
      version: '1.2.3',
      packaged: false,
      setAlwaysOnTop: applied.onTop,
      setSpellCheck: applied.spellCheck,
      printPdf,
    },
    send: () => {},
    swapJournal: async () => {},
    appVersions: () => [],
  };
  for (const register of [
    registerWindowHandlers,
    registerHelpHandlers,
    registerBackupHandlers,
    registerExportHandlers,
  ]) {
    register(services);
  }
});
afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(root, { recursive: true, force: true });
});

/**
 * Sends a request and turns a refusal into a thrown error, so that tests can use rejects. The
 * arguments are wrapped one by one: true goes out as [[true]], and undefined as [[null]], since
 * JSON has no undefined. An empty answer text is read as undefined, because JSON.parse would throw
 * on it.
 */
async function ask(channel: string, ...args: unknown[]): Promise<unknown> {
  const { ok, text } = await bridge.answer(channel, JSON.stringify(args.map((value) => [value])));
  const value: unknown = text === '' ? undefined : JSON.parse(text);
  if (!ok) throw new Error(String(value));
  return value;
}

describe('requests that are refused', () => {
  // The last row is about length: as JSON its screenPrefs are 99,992 characters plus the eight of
  // {"a":""}, exactly 100,000.
  it.each([
    ['window:set-always-on-top', 'Invalid setting', 'yes'],
    ['window:set-spell-check', 'Invalid setting', 'english'],
    ['backup:set-settings', 'Invalid backup settings', { autoDaily: true, folder: null, keep: 100 }],
    ['backup:restore', 'Invalid backup', 'x'.repeat(301)],
    ['trades:export-csv', 'Invalid export request', { tradeIds: [], rMode: 'net' }],
    ['trades:export-csv', 'Invalid export request', undefined],
    ['report:export-pdf', 'Invalid report', { html: '', fileName: 'a:b.pdf' }],
    ['report:export-pdf', 'Invalid report', { html: '', fileName: 'report.PDF' }],
    ['help:export-diagnostics', 'Invalid request', { includeTrades: true, screenPrefs: { a: 'x'.repeat(99_992) } }],
  ])('%s: %s', async (channel, message, argument) => {
    // Refusals are logged as errors; the spy keeps them out of the test output and lets the logged
    // line be checked.
    const log = vi.spyOn(console, 'error').mockImplementation(() => {});
    await expect(ask(channel, argument)).rejects.toThrow(message);
    expect(log).toHaveBeenCalledWith(`The request ${channel} failed`, new Error(message));
  });
});

it('stores and applies the window settings, one field at a time', async () => {
  // Set first, so that the next answer shows whether storing alwaysOnTop leaves spellCheck as it
  // was.
  await ask('window:set-spell-check', 'de-DE');
  expect(await ask('window:set-always-on-top', true)).toMatchObject({
    settings: { alwaysOnTop: true, spellCheck: 'de-DE' },
    languages: expect.arrayContaining(['en-US', 'ru-RU']),
  });
  expect(applied.onTop).toHaveBeenLastCalledWith(true);
  expect(applied.spellCheck).toHaveBeenLastCalledWith('de-DE');

  vi.spyOn(console, 'error').mockImplementation(() => {});
  // When the host can't apply the setting, the request fails and the stored value stays true.
  applied.onTop.mockRejectedValueOnce(new Error('Access denied'));
  await expect(ask('window:set-always-on-top', false)).rejects.toThrow('Access denied');
  expect(await ask('window:get-settings')).toMatchObject({ settings: { alwaysOnTop: true } });
});

it("logs the page's errors, cut to 4,000 characters, and ignores what is no text", () => {
  openLog(root);
  bridge.take(JSON.stringify([['help:log-error', 'x'.repeat(10_000)]]));
  // A number instead of text. The log is expected to hold one entry, so this must leave no line.
  bridge.take('[["help:log-error",5]]');
  expect(recentLog(root)).toEqual([expect.stringMatching(/ ERROR Screen: x{4000}$/)]);
});

it('takes a request that the page sends while it closes', async () => {
  // There is no answer to wait for here, so the stored setting is what shows that the request ran.
  // The arguments are a JSON string inside the JSON, in the same form that ask() sends.
  bridge.take(JSON.stringify([['window:set-always-on-top', '[[true]]']]));
  expect(await ask('window:get-settings')).toMatchObject({ settings: { alwaysOnTop: true } });
});

it('backs up into the chosen folder, opens it, and takes a chosen backup for the folder around it', async () => {
  answer(null);
  expect(await ask('backup:choose-folder')).toBeNull();
  const folder = join(root, 'My backups');
  answer(folder);
  expect(await ask('backup:choose-folder')).toBe(folder);
  const settings = { autoDaily: true, folder, keep: 1 };
  // The folder doesn't exist yet, so found is false until the first backup creates it.
  expect(await ask('backup:set-settings', settings)).toMatchObject({ folder, found: false, backups: [] });
  expect(await ask('backup:now')).toMatchObject({
    ok: true,
    state: { found: true, backups: [{ kind: 'manual' }], problem: null },
  });
  // The folder holds one entry now, so join() gives just its name. Choosing the backup itself has
  // to give the folder around it.
  answer(join(folder, readdirSync(folder).join()));
  expect(await ask('backup:choose-folder')).toBe(folder);
  await ask('backup:open-folder');
  expect(opened).toEqual([folder]);
  // An unknown backup gives an answer with ok false, not a thrown error like the overlong name
  // above.
  expect(await ask('backup:restore', 'gone')).toMatchObject({
    ok: false,
    message: 'That backup no longer exists.',
    state: { folder },
  });
});

it('exports the live trades as CSV with a byte-order mark', async () => {
  const ids = [saveTestTrade(journal), saveTestTrade(journal)];
  // Both ids are in the request, but the second trade is deleted, so count is 1 and the file has a
  // header and one row.
  deleteTrades(journal, ids.slice(1));
  const file = join(root, 'trades.csv');
  answer(file);
  const outcome = await ask('trades:export-csv', { tradeIds: ids, rMode: 'net' });
  expect(outcome).toEqual({ status: 'saved', fileName: 'trades.csv', count: 1 });
  expect(readFileSync(file, 'utf8')).toMatch(/^\uFEFFDate,Time,.*\r\n.*\r\n$/);

  vi.spyOn(console, 'error').mockImplementation(() => {});
  // A folder can't be written as a file, so this makes the saving fail.
  answer(root);
  expect(await ask('trades:export-csv', { tradeIds: ids, rMode: 'net' })).toMatchObject({ status: 'failed' });
});

it('saves a report without asking in a test run', async () => {
  const folder = join(root, 'saved');
  mkdirSync(folder);
  // With this variable set, the report goes to that folder without a dialog, and its HTML is saved
  // beside the PDF.
  vi.stubEnv('KESTRUNE_TEST_SAVE_DIR', folder);
  const path = join(folder, 'May.pdf');
  expect(await ask('report:export-pdf', { html: '<p>', fileName: 'May.pdf' })).toEqual({ status: 'saved', path });
  expect(readFileSync(path, 'utf8')).toBe('PDF of <p>');
  expect(readFileSync(`${path}.html`, 'utf8')).toBe('<p>');
});

it('says before the printing that a report can’t take the place of a file, and what failed in it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const held = join(root, 'held');
  mkdirSync(held);
  // The chosen path is a folder, so the report can't replace it.
  answer(held);
  const report = { html: '<p>', fileName: 'May.pdf' };
  // The mock is shared, and the test before this one has called it; without the clearing, the
  // check below would count that call.
  printPdf.mockClear();
  expect(await ask('report:export-pdf', report)).toEqual({
    status: 'failed',
    message: 'The file could not be saved. Check that it is not open in another program.',
  });
  expect(printPdf).not.toHaveBeenCalled();

  // Now the path is free and the printing itself fails, so its own message reaches the page.
  answer(join(root, 'May.pdf'));
  printPdf.mockRejectedValueOnce(new Error('The page crashed'));
  expect(await ask('report:export-pdf', report)).toEqual({ status: 'failed', message: 'The page crashed' });
});

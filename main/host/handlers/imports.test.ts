/*
 * Tests the import handlers against a journal in memory and list files in a temporary folder, both
 * new for every test. Requests go through call, and answer sets the path that a dialog gives. Most
 * of the folder tests store a setting with setAutoImport, make one request and compare the state
 * that comes back, while the tests of importing by hand read the setting from the journal again.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { AutoImportSettings } from '../../../shared/settings/autoImport';
import { type Journal, openDatabase } from '../../store/database';
import { setFullDriveNotifier } from '../../store/fullDrive';
import { getAutoImport, setAutoImport } from '../../store/settings';
import { fillJournal } from '../../store/testJournal';
import { registerImportHandlers } from './imports';
import { answeringHost, type Call, collectHandlers } from './testServices';

/**
 * The columns are separated by tabs. ROW follows the same order, with its Note left empty between
 * 0 and Sim1.
 */
const HEADER =
  'Symbol\tTrade Type\tEntry DateTime\tExit DateTime\tEntry Price\tExit Price\tTrade Quantity\tProfit/Loss (C)\tFlatToFlat Max Open Profit (C)\tFlatToFlat Max Open Loss (C)\tCommission (C)\tNote\tAccount';
const ROW = 'ESZ5.CME\tLong\t2025-03-04 09:30:00\t2025-03-04 09:35:00\t5000\t5001\t1\t50\t75\t-25\t0\t\tSim1';

let folder: string;
let journal: Journal;
let call: Call;
let answer: (path: string | null) => void;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  journal = openDatabase(':memory:');
  const dialogs = answeringHost();
  answer = dialogs.answer;
  call = collectHandlers((handle) =>
    registerImportHandlers({
      journal,
      handle,
      host: dialogs.host,
      send: () => {},
      measureTrades: () => {},
      deleteScreenshotFiles: async () => {},
    }),
  );
});
afterEach(() => {
  journal.close();
  rmSync(folder, { recursive: true });
});

describe('importing by hand', () => {
  // With the former main folder these make 21 to keep as extra ones, more than the limit, so the
  // setting has to stay as it was.
  const many = Array.from({ length: 20 }, (_, index) => `/extra${index}`);
  it.each([
    { name: 'first', before: { folder: null, extraFolders: [] }, others: [] },
    { name: 'with the former ones', before: { folder: '/old', extraFolders: ['/other'] }, others: ['/old', '/other'] },
    { name: 'in place of none when there are too many', before: { folder: '/old', extraFolders: many }, others: null },
  ])('imports the chosen list and watches its folder from then on, $name', async ({ before, others }) => {
    // enabled is false and has to stay so: an import by hand changes which folders are watched,
    // not whether they are.
    const settings = { enabled: false, confirm: false, ...before };
    setAutoImport(journal, settings);
    const path = join(folder, 'list.txt');
    writeFileSync(path, `${HEADER}\n${ROW}\n`);
    answer(path);
    expect(await call(IPC_CHANNELS.importSierraTradesList)).toMatchObject({
      status: 'imported',
      summary: { added: 1 },
    });
    expect(getAutoImport(journal)).toEqual(others === null ? settings : { ...settings, folder, extraFolders: others });
  });

  it('changes nothing when the dialog is closed or the file is no Trades list', async () => {
    answer(null);
    expect(await call(IPC_CHANNELS.importSierraTradesList)).toEqual({ status: 'cancelled' });
    const path = join(folder, 'list.txt');
    // Two of the column names and no rows: readable text, but no Trades list.
    writeFileSync(path, 'Symbol\tAccount');
    answer(path);
    expect(await call(IPC_CHANNELS.importSierraTradesList)).toMatchObject({
      status: 'failed',
      message: expect.stringContaining("doesn't look like a Sierra Chart Trades list"),
    });
    // One check for both requests: neither the closed dialog nor the failed file may set a folder.
    expect(getAutoImport(journal).folder).toBeNull();
  });

  it('names a full drive beside the failure', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const told = vi.fn();
    setFullDriveNotifier(journal, told);
    const path = join(folder, 'list.txt');
    // Puts a note of 2,000 times five, or 10,000, characters into the empty Note column, so that
    // the row needs more room than a small gap in a full journal could give.
    writeFileSync(path, `${HEADER}\n${ROW.replace('\t\tSim1', `\t${'long '.repeat(2000)}\tSim1`)}\n`);
    answer(path);
    fillJournal(journal);
    expect(await call(IPC_CHANNELS.importSierraTradesList)).toMatchObject({ status: 'failed' });
    // The notifier is called once, besides the failed status that the request itself gives.
    expect(told.mock.calls).toEqual([[true]]);
  });
});

describe('the watched folders', () => {
  const watched = (folder: string | null, extraFolders: string[]): AutoImportSettings => ({
    enabled: false,
    folder,
    confirm: true,
    extraFolders,
  });
  const many = Array.from({ length: 20 }, (_, index) => `/extra${index}`);

  // Every row removes /a. In the third it is both the main folder and an extra one, and just the
  // extra entry goes, so /a is still watched.
  it.each([
    { name: 'the main one makes way for the next', before: watched('/a', ['/b', '/c']), after: watched('/b', ['/c']) },
    { name: 'the last one leaves none', before: watched('/a', []), after: watched(null, []) },
    { name: 'one that is listed twice stays once', before: watched('/a', ['/a', '/b']), after: watched('/a', ['/b']) },
    { name: 'an extra one leaves the main one', before: watched('/b', ['/a']), after: watched('/b', []) },
  ])('removing: $name', async ({ before, after }) => {
    setAutoImport(journal, before);
    expect(await call(IPC_CHANNELS.removeAutoImportFolder, '/a')).toMatchObject({ settings: after });
  });

  it('choosing one that was an extra one lists it once', async () => {
    // /new moves up from the extra ones and /a is dropped, unlike after an import by hand, which
    // keeps the former main folder.
    setAutoImport(journal, watched('/a', ['/new', '/b']));
    answer('/new');
    expect(await call(IPC_CHANNELS.chooseAutoImportFolder)).toMatchObject({ settings: watched('/new', ['/b']) });
  });

  // The last two rows change nothing and give no error: the page gets the state as it was.
  it.each([
    { name: 'a new one', before: watched('/a', []), after: watched('/a', ['/new']) },
    { name: 'one that is watched already', before: watched('/new', []), after: watched('/new', []) },
    { name: 'one too many', before: watched('/a', many), after: watched('/a', many) },
  ])('adding: $name', async ({ before, after }) => {
    setAutoImport(journal, before);
    answer('/new');
    expect(await call(IPC_CHANNELS.addAutoImportFolder)).toMatchObject({ settings: after });
  });
});

// These handlers check their arguments before they touch the journal, so a refused request leaves
// the settings alone.
it.each([
  { channel: IPC_CHANNELS.setAutoImportEnabled, args: ['yes'], message: 'Invalid setting' },
  { channel: IPC_CHANNELS.removeAutoImportFolder, args: [undefined], message: 'Invalid folder' },
  { channel: IPC_CHANNELS.answerPendingImports, args: [['/a'], ['']], message: 'Invalid answer' },
])('refuses bad arguments: $channel', async ({ channel, args, message }) => {
  await expect(call(channel, ...args)).rejects.toThrow(message);
});

/*
 * Tests the handlers for price data against a test journal and a real temporary folder, with a
 * host whose dialogs give prepared answers. The calls go through the registered channels, so
 * argument checks, stored settings and the folder look-up are tested together. The measuring
 * service is a mock, which lets the tests count how often a new folder causes trades to be
 * measured.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { DEFAULT_EXCURSION_SETTINGS, MAX_DATA_FOLDERS } from '../../../shared/trades/excursions';
import { excursionJob, stopExcursionJob } from '../../sierra/prices/excursionJob';
import type { Journal } from '../../store/database';
import { getExcursionSettings, setExcursionSettings } from '../../store/settings';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { registerExcursionHandlers } from './excursions';
import { answeringHost, type Call, collectHandlers } from './testServices';

let folder: string;
let journal: Journal;
let call: Call;
let dialogs: ReturnType<typeof answeringHost>;
const measureTrades = vi.fn();

beforeEach(() => {
  // The mock is shared by the whole file, so its calls are cleared or the counts below would
  // include those of earlier tests.
  measureTrades.mockClear();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  journal = openTestJournal();
  // A main folder is set explicitly, so the expected state does not depend on an install found on
  // the machine.
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: folder });
  dialogs = answeringHost();
  call = collectHandlers((handle) =>
    registerExcursionHandlers({ journal, handle, host: dialogs.host, send: () => {}, measureTrades }),
  );
});
afterEach(() => {
  // A test below leaves a job running. It is stopped before the journal it works on is closed and
  // the folder removed.
  stopExcursionJob();
  journal.close();
  rmSync(folder, { recursive: true });
});

// A row has one or more wrong arguments and the message expected for them. 1441 minutes is one
// more than a day has, and 2.5 is no whole number.
it.each<[channel: string, args: unknown[], message: string]>([
  [IPC_CHANNELS.setExcursionSource, ['prices'], 'Invalid MFE / MAE source'],
  [IPC_CHANNELS.setPostExitSettings, [{ capMinutes: 1441 }], 'Invalid post-exit settings'],
  [IPC_CHANNELS.setPostExitSettings, [{ capMinutes: 2.5 }], 'Invalid post-exit settings'],
  [IPC_CHANNELS.removeDataFolder, [undefined], 'Invalid folder'],
  [IPC_CHANNELS.recomputeExcursions, [[1, 1.5]], 'Invalid trades'],
  [IPC_CHANNELS.recomputeExcursions, [null], 'Invalid trades'],
  [IPC_CHANNELS.setExcursionChoice, [1, 'both'], 'Invalid MFE / MAE choice'],
  [IPC_CHANNELS.setExcursionChoice, ['1', null], 'Invalid MFE / MAE choice'],
  [IPC_CHANNELS.getTradePnlPath, ['1'], 'Invalid trade'],
])('refuses %s of %j', async (channel, args, message) => {
  await expect(call(channel, ...args)).rejects.toThrow(message);
});

it('keeps the main folder until another one is chosen', async () => {
  const state = { folder, folders: [{ path: folder, found: true }], postExit: { capMinutes: 60 } };
  // No answer has been prepared for the dialog yet, so choosing leaves the main folder as it was.
  expect(await call(IPC_CHANNELS.chooseDataFolder)).toMatchObject(state);
  const gone = join(folder, 'gone');
  dialogs.answer(gone);
  // A folder that does not exist is still stored as the choice, and is reported as not found.
  expect(await call(IPC_CHANNELS.chooseDataFolder)).toMatchObject({ folders: [{ path: gone, found: false }] });
  const inInstall = join(folder, 'Data');
  mkdirSync(inInstall);
  // The folder picked now holds a Data folder, so the one inside it is stored in place of the
  // pick.
  dialogs.answer(folder);
  const inside = { path: inInstall, found: true };
  expect(await call(IPC_CHANNELS.chooseDataFolder)).toMatchObject({ folders: [{ ...inside, hasPrices: false }] });
  // An empty price file is enough: hasPrices turns true by the file being there.
  writeFileSync(join(inInstall, 'ESU6.CME.SCID'), '');
  expect(await call(IPC_CHANNELS.getExcursionState)).toMatchObject({ folders: [{ ...inside, hasPrices: true }] });
  expect(await call(IPC_CHANNELS.useDefaultDataFolder)).toMatchObject({ settings: { dataFolder: null } });
});

it('adds the Data folder of another install once, and measures every trade again', async () => {
  const id = saveTestTrade(journal);
  const other = join(folder, 'other', 'Data');
  mkdirSync(other, { recursive: true });
  dialogs.answer(join(folder, 'other'));
  // The second round picks the same install again. Its folder is already among the known ones, so
  // the list does not grow and nothing is measured a second time.
  for (const _time of [1, 2]) {
    expect(await call(IPC_CHANNELS.addDataFolder)).toMatchObject({
      folders: [{ path: folder }, { path: other, found: true }],
    });
  }
  expect(measureTrades).toHaveBeenCalledExactlyOnceWith([id]);

  // The main folder is not among the extra ones, so asking to remove it changes nothing; the
  // second call takes out the other install.
  await call(IPC_CHANNELS.removeDataFolder, folder);
  await call(IPC_CHANNELS.removeDataFolder, other);
  expect(getExcursionSettings(journal)).toEqual({ ...DEFAULT_EXCURSION_SETTINGS, dataFolder: folder });

  // With the list at its maximum, a further folder is turned down without an error, and no
  // measuring follows.
  const full = Array.from({ length: MAX_DATA_FOLDERS }, (_, place) => join(folder, `${place}`));
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, extraDataFolders: full });
  await call(IPC_CHANNELS.addDataFolder);
  expect(getExcursionSettings(journal).extraDataFolders).toEqual(full);
  expect(measureTrades).toHaveBeenCalledOnce();
});

it('measures all trades, or those that are named', async () => {
  saveTestTrade(journal);
  const before = excursionJob();
  // An empty list names no trade, so the job stays as it was, whereas undefined in the next call
  // stands for all trades.
  expect(await call(IPC_CHANNELS.recomputeExcursions, [])).toEqual(before);
  expect(await call(IPC_CHANNELS.recomputeExcursions, undefined)).toMatchObject({ running: true, total: 1 });
});

it('lets a trade choose its figures, also a deleted one', async () => {
  const id = saveTestTrade(journal);
  expect(await call(IPC_CHANNELS.setExcursionChoice, id, 'price')).toMatchObject({ excursionChoice: 'price' });
  deleteTrades(journal, [id]);
  expect(await call(IPC_CHANNELS.setExcursionChoice, id, null)).toBeUndefined();
  // The answer for a deleted trade is undefined, so the column itself is read. It held 'price'
  // before, so null proves that the choice was written.
  expect(journal.prepare('SELECT excursion_choice FROM trades').pluck().get()).toBeNull();
});

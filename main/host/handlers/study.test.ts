/*
 * Tests the study's handlers against a journal in memory and real folders in a temporary
 * directory. Channels are called through collectHandlers, as the page would, while a fake host
 * answers dialogs with the path set last and records the folders it is asked to open. All of this
 * is made anew before each test; the measureTrades mock is shared and only cleared, so its count
 * starts at zero.
 */
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { DEFAULT_SHOT_SETTINGS } from '../../../shared/settings/study';
import { type Journal, openDatabase } from '../../store/database';
import { getExcursionSettings, setExcursionSettings } from '../../store/settings';
import { registerStudyHandlers } from './study';
import { answeringHost, type Call, collectHandlers } from './testServices';

let folder: string;
let main: string;
let journal: Journal;
let call: Call;
let dialogs: ReturnType<typeof answeringHost>;
const measureTrades = vi.fn();
beforeEach(() => {
  measureTrades.mockClear();
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  main = join(folder, 'main', 'Data');
  mkdirSync(main, { recursive: true });
  journal = openDatabase(':memory:');
  setExcursionSettings(journal, { source: 'import', dataFolder: main, extraDataFolders: [] });
  dialogs = answeringHost();
  call = collectHandlers((handle) =>
    registerStudyHandlers({ journal, handle, host: dialogs.host, send: () => {}, measureTrades }),
  );
});
afterEach(() => {
  journal.close();
  rmSync(folder, { recursive: true });
});

it('adds another Sierra Chart by its install folder and forgets it by its study folder', async () => {
  const install = join(folder, 'other');
  mkdirSync(join(install, 'Data'), { recursive: true });
  dialogs.answer(install);
  const study = join(install, 'Data', 'Kestrune');
  // found is false because the install has a Data folder but no Kestrune folder in it yet. The
  // list must have exactly these two entries, though each may hold further fields.
  expect(await call(IPC_CHANNELS.addStudyFolder)).toMatchObject({
    folders: [{ path: join(main, 'Kestrune') }, { path: study, found: false }],
  });
  expect(measureTrades).toHaveBeenCalledOnce();

  // Choosing the main data folder adds nothing, so the trades aren't measured again and the count
  // stays at one.
  dialogs.answer(main);
  await call(IPC_CHANNELS.addStudyFolder);
  expect(getExcursionSettings(journal).extraDataFolders).toEqual([join(install, 'Data')]);
  expect(measureTrades).toHaveBeenCalledOnce();

  // Removal wants the study folder's path as the page was given it; the data folder above it is
  // refused.
  await expect(call(IPC_CHANNELS.removeStudyFolder, join(install, 'Data'))).rejects.toThrow('Invalid folder');
  await call(IPC_CHANNELS.removeStudyFolder, study);
  expect(getExcursionSettings(journal).extraDataFolders).toEqual([]);
});

it('opens only folders that it knows', async () => {
  await call(IPC_CHANNELS.openStudyFolder, '/etc');
  await call(IPC_CHANNELS.openStudyFolder, undefined);
  // Two calls leave one opening, and neither passes on what was sent.
  expect(dialogs.opened).toEqual([join(main, 'Kestrune')]);
});

it('hands new screenshot settings to the study at once, where Sierra Chart is', async () => {
  writeFileSync(join(main, 'ESU26.scid'), '');
  const gone = join(folder, 'gone');
  setExcursionSettings(journal, { source: 'import', dataFolder: main, extraDataFolders: [gone] });
  const settings = {
    ...DEFAULT_SHOT_SETTINGS,
    trigger: 'allFills',
    entryDelay: 2.5,
    monitors: [{ x: -1920, y: 0, width: 1920, height: 1080 }],
  };
  expect(await call(IPC_CHANNELS.setShotSettings, settings)).toEqual(settings);
  const text = readFileSync(join(main, 'Kestrune', 'screenshot-settings.txt'), 'utf8');
  expect(text).toContain('\r\ntrigger=allFills\r\n');
  expect(text).toContain('\r\nentryDelay=2.5\r\n');
  // The order is x, y, width, height, and x may be negative. The last line ends with a line break
  // too.
  expect(text.endsWith('\r\nmonitor=-1920,0,1920,1080\r\n')).toBe(true);
  // Writing the settings must not create the folder of an install that is gone.
  expect(existsSync(gone)).toBe(false);
  // The other values were accepted above, so the exitDelay of 600.5 alone causes the refusal.
  await expect(call(IPC_CHANNELS.setShotSettings, { ...settings, exitDelay: 600.5 })).rejects.toThrow(
    'Invalid screenshot settings',
  );
});

it('answers a bad replay request in words instead of failing', async () => {
  const chart = { symbol: 'ESH25', account: 'Sim1', folder };
  expect(await call(IPC_CHANNELS.startScReplay, { chart, at: '2025-03-04 09:30', checkDepth: false })).toEqual({
    ok: false,
    reason: 'failed',
    message: 'That request isn’t a valid replay.',
  });
});

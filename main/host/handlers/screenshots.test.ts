import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  truncateSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { RequestName } from '../../../bridge/operations';
import { loadMediaFolder } from '../../screenshots/mediaFolder';
import { makeUnreadable } from '../../screenshots/testUnreadable';
import type { Journal } from '../../store/database';
import { addScreenshot } from '../../store/screenshots';
import { listNotedDays } from '../../store/sessionRecords';
import { openTestJournal, saveTestTrade } from '../../store/testJournal';
import { deleteTrades } from '../../store/trades/deletedTrades';
import { registerMediaHandlers } from './media';
import { registerScreenshotHandlers } from './screenshots';
import { answeringHost, type Call, collectHandlers } from './testServices';

vi.mock('node:fs/promises', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs/promises')>();
  const { refusing } = await import('../../screenshots/testUnreadable');
  return { ...fs, copyFile: refusing(fs.copyFile), cp: refusing(fs.cp), readFile: refusing(fs.readFile) };
});

let folder: string;
let shots: string;
let journal: Journal;
let call: Call;
let dialogs: ReturnType<typeof answeringHost>;
let clipboard: Uint8Array | null;
const deleteScreenshotFiles = vi.fn(async () => {});
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  deleteScreenshotFiles.mockClear();
  clipboard = null;
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  shots = join(folder, 'screenshots');
  loadMediaFolder(folder);
  journal = openTestJournal();
  dialogs = answeringHost();
  const host = {
    ...dialogs.host,
    folders: { data: folder, backups: folder, home: folder, temp: folder, downloads: folder },
    readClipboardImage: async () => clipboard,
  };
  call = collectHandlers((handle) => {
    const services = { journal, handle, host, send: () => {} };
    registerScreenshotHandlers({ ...services, deleteScreenshotFiles });
    registerMediaHandlers({ ...services, backUpBeforeChange: async (change) => ({ ok: true, value: await change() }) });
  });
});
afterEach(() => {
  vi.restoreAllMocks();
  journal.close();
  rmSync(folder, { recursive: true });
});

const ask = (name: RequestName, ...args: unknown[]) => call(IPC_CHANNELS[name], ...args);
const file = (name: string, size = 4) => {
  const path = join(folder, name);
  writeFileSync(path, name);
  truncateSync(path, size);
  return path;
};

describe('adding pictures', () => {
  it('keeps those that fit and says what is wrong with the others', async () => {
    const tradeId = saveTestTrade(journal);
    const limit = 26_214_400;
    const paths = [file('big.png', limit + 1), file('old.bmp'), join(folder, 'gone.png'), file('full.PNG', limit)];
    expect(await ask('addScreenshotFiles', { tradeId }, paths)).toMatchObject({
      screenshots: [{ fileName: expect.stringMatching(/_shot_1_ks[0-9a-f]{8}\.png$/) }],
      problems: [
        'big.png: larger than 25 MB.',
        'old.bmp: not an image type Kestrune can show (PNG, JPG, WebP, or GIF).',
        'gone.png: file not found.',
      ],
    });
    expect(readdirSync(shots)).toHaveLength(1);
  });

  it('makes the record of a day that gets its first picture, and none before', async () => {
    const owner = { sessionDay: '2024-11-05' };
    dialogs.answer(null);
    expect(await ask('browseScreenshots', owner)).toBeNull();
    expect(await ask('pasteScreenshot', owner)).toMatchObject({
      screenshots: [],
      problems: [/clipboard has no image/],
    });
    expect(journal.prepare('SELECT count(*) FROM sessions').pluck().get()).toBe(0);

    clipboard = Buffer.from('pasted');
    expect(await ask('pasteScreenshot', owner)).toMatchObject({ screenshots: [{ caption: '' }], problems: [] });
    dialogs.answer(file('chart.webp'));
    expect(await ask('browseScreenshots', owner)).toMatchObject({ screenshots: [{}, {}] });
    expect(listNotedDays(journal)).toEqual(['2024-11-05']);
    expect(readdirSync(shots).map((name) => readFileSync(join(shots, name), 'utf8'))).toEqual(['pasted', 'char']);
  });

  it('gives nothing to the trades of a journal that was restored meanwhile', async () => {
    const owner = { tradeId: saveTestTrade(journal) };
    clipboard = Buffer.from('pasted');
    const answers = Promise.allSettled([
      ask('pasteScreenshot', owner),
      ask('addScreenshotFiles', owner, [file('a.png')]),
    ]);
    journal.function('connection_id', () => 'another');
    await answers;
    expect(await ask('listScreenshots', owner)).toEqual([]);
  });

  it('shows what was kept until the drive was full, and leaves no file behind that it can’t record', async () => {
    const owner = { tradeId: saveTestTrade(journal) };
    journal.exec(`CREATE TABLE more (filling BLOB);
      CREATE TRIGGER fill AFTER INSERT ON screenshots WHEN new.position = 2 BEGIN
        INSERT INTO more VALUES (randomblob(1000000));
      END`);
    journal.pragma(`max_page_count = ${journal.pragma('page_count', { simple: true })}`);
    expect(
      await ask(
        'addScreenshotFiles',
        owner,
        ['a.png', 'b.png', 'c.png'].map((name) => file(name)),
      ),
    ).toMatchObject({
      screenshots: [{}],
      problems: ['The drive that holds your screenshots is full. Not added: b.png, c.png.'],
    });
    clipboard = Buffer.from('pasted');
    expect(await ask('pasteScreenshot', owner)).toMatchObject({ screenshots: [{}], problems: [/is full/] });
    expect(readdirSync(shots)).toHaveLength(1);
  });

  it('makes no folder in the place of one that the trader chose and that isn’t there', async () => {
    const owner = { tradeId: saveTestTrade(journal) };
    const away = join(folder, 'drive', 'Kestrune screenshots');
    writeFileSync(join(folder, 'media-folder.json'), JSON.stringify({ folder: away }));
    loadMediaFolder(folder);
    const gone = "The screenshots folder can't be found. Is its drive connected?";
    clipboard = Buffer.from('pasted');
    expect(await ask('pasteScreenshot', owner)).toEqual({ screenshots: [], problems: [gone] });
    expect(await ask('addScreenshotFiles', owner, [file('a.png')])).toEqual({
      screenshots: [],
      problems: [`${gone} Not added: a.png.`],
    });
    await expect(ask('openMediaFolder')).rejects.toThrow(gone);
    expect(existsSync(away)).toBe(false);
  });
});

it('copies the pictures of the chosen trades out under readable names', async () => {
  const ids = [saveTestTrade(journal), saveTestTrade(journal)];
  mkdirSync(shots);
  const add = (tradeId: number | undefined, fileName: string) =>
    addScreenshot(journal, { parent: { tradeId: tradeId ?? 0 }, fileName, capturedAt: '' });
  for (const mark of ['ks00000001', 'ks00000002']) {
    writeFileSync(join(shots, `ES_A_shot_1_${mark}.png`), mark);
    add(ids[0], `ES_A_shot_1_${mark}.png`);
  }
  add(ids[1], 'ES_A_gone_1_ks00000003.png');
  const unreadable = 'ES_A_shot_2_ks00000004.png';
  writeFileSync(join(shots, unreadable), 'on a bad sector');
  makeUnreadable(join(shots, unreadable));
  add(ids[1], unreadable);
  // Someone else's backup may name any file.
  file('private.png');
  add(ids[1], '../private.png');
  const target = join(folder, 'out');
  dialogs.answer(target);
  const outcome = await ask('exportScreenshots', [...ids, ids[0]]);
  expect(outcome).toEqual({ status: 'saved', fileName: target, count: 2, missing: 3 });
  expect(readFileSync(join(target, 'ES_A_shot_1.png'), 'utf8')).toBe('ks00000001');
  expect(readFileSync(join(target, 'ES_A_shot_1 (2).png'), 'utf8')).toBe('ks00000002');

  dialogs.answer(file('no-folder'));
  expect(await ask('exportScreenshots', ids)).toMatchObject({ status: 'failed' });
});

it('removes deleted pictures for good with their files', async () => {
  const parent = { tradeId: saveTestTrade(journal) };
  const id = addScreenshot(journal, { parent, fileName: 'a.png', capturedAt: '' });
  expect(await ask('deleteScreenshot', id)).toEqual([]);
  await ask('purgeScreenshots', [id]);
  expect(deleteScreenshotFiles.mock.calls).toEqual([[['a.png']]]);
});

it('opens the screenshots folder, which may not have been needed yet', async () => {
  await ask('openMediaFolder');
  expect(existsSync(shots)).toBe(true);
  expect(dialogs.opened).toEqual([shots]);
});

it('moves the pictures to the place that the trader chooses', async () => {
  dialogs.answer(null);
  expect(await ask('chooseMediaFolder')).toBeNull();
  dialogs.answer(join(folder, 'Kestrune screenshots'));
  expect(await ask('chooseMediaFolder')).toEqual({
    ok: false,
    message: "Choose a place outside Kestrune's own data folder, or use the default.",
  });
});

it.each<[RequestName, unknown[], string]>([
  ['addScreenshotFiles', ['nobody', Array(51).fill('a.png')], 'Invalid files'],
  ['addScreenshotFiles', [{ tradeId: 99 }, []], 'Unknown trade'],
  ['browseScreenshots', [{ tradeId: 1 }], 'Unknown trade'],
  ['listScreenshots', [{ sessionDay: '2024-02-30' }], 'Invalid date'],
  ['updateScreenshotCaption', ['x', 'x'.repeat(5001)], 'Invalid caption'],
  ['updateScreenshotCaption', ['x', ''], 'Invalid screenshot'],
  ['restoreScreenshots', [Array(10_001).fill(1)], 'Invalid screenshots'],
  ['purgeScreenshots', [[1.5]], 'Invalid screenshot'],
  ['exportScreenshots', [[]], 'Invalid export request'],
  ['importShotFolder', ['/no/such/folder'], 'Invalid folder'],
])('refuses %s with bad arguments', async (name, args, message) => {
  deleteTrades(journal, [saveTestTrade(journal)]);
  dialogs.answer(file('a.png'));
  await expect(ask(name, ...args)).rejects.toThrow(new Error(message));
});

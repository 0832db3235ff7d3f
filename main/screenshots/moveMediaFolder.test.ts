import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { cp, open } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Journal } from '../store/database';
import { addScreenshot, deleteScreenshot, dropScreenshot } from '../store/screenshots';
import { openTestJournal, saveTestTrade } from '../store/testJournal';
import { deleteScreenshotFiles } from './deleteScreenshotFiles';
import { loadMediaFolder, screenshotsFolder } from './mediaFolder';
import { mediaState, removeUnattached } from './mediaState';
import { moveMediaFolder } from './moveMediaFolder';
import { screenshotFiles } from './screenshotFiles';
import { makeUnreadable } from './testUnreadable';

vi.mock('node:fs', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs')>();
  return { ...fs, readFileSync: vi.fn(fs.readFileSync) };
});
vi.mock('node:fs/promises', async (importOriginal) => {
  const fs = await importOriginal<typeof import('node:fs/promises')>();
  const { refusing } = await import('./testUnreadable');
  return {
    ...fs,
    cp: vi.fn(refusing(fs.cp)),
    readdir: refusing(fs.readdir),
    readFile: refusing(fs.readFile),
    open: vi.fn(fs.open),
  };
});

const [FIRST, SECOND] = ['ES_A_1_1_shot_1_ks00000001.png', 'ES_A_1_1_shot_2_ks00000002.png'];
/** No record names it: another journal's, perhaps. */
const STRANGE = '01234567-89ab-cdef-0123-456789abcdef.png';

let folder: string;
let data: string;
let journal: Journal;
let parent: { tradeId: number };
/** Stands in for the safety copy: makes the change, or says why there is none. */
const afterBackup = vi.fn<Parameters<typeof moveMediaFolder>[2]>();
const move = (place: string | null) => moveMediaFolder(journal, place, afterBackup);
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  afterBackup.mockReset().mockImplementation(async (change) => ({ ok: true, value: await change() }));
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  data = join(folder, 'data');
  mkdirSync(join(data, 'screenshots'), { recursive: true });
  loadMediaFolder(data);
  for (const name of [FIRST, SECOND]) writeFileSync(join(data, 'screenshots', name), name);
  journal = openTestJournal();
  parent = { tradeId: saveTestTrade(journal) };
  add(FIRST);
  deleteScreenshot(journal, add(SECOND));
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true });
});

const add = (fileName: string) => addScreenshot(journal, { parent, fileName, capturedAt: '' });
const pictures = join('Pictures', 'Kestrune screenshots');

it('moves the journal’s pictures to a folder of their own, and back', async () => {
  const others = [STRANGE, 'list.txt'];
  for (const name of others) writeFileSync(join(data, 'screenshots', name), name);
  const moved = await move(join(folder, 'Pictures'));
  expect(moved).toMatchObject({ ok: true, moved: 2, state: { folder: join(folder, pictures), files: 2 } });
  expect(readdirSync(join(data, 'screenshots'))).toEqual(others);

  loadMediaFolder(data);
  expect(await move(join(folder, pictures))).toEqual({
    ok: false,
    message: 'Screenshots are already kept there.',
  });

  expect(await move(null)).toMatchObject({ ok: true, moved: 2, state: { isDefault: true } });
  expect(existsSync(join(folder, pictures))).toBe(false);
  expect(readFileSync(join(data, 'screenshots', FIRST), 'utf8')).toBe(FIRST);
  loadMediaFolder(data);
  expect(screenshotsFolder()).toBe(join(data, 'screenshots'));
});

it('takes along what changes meanwhile', async () => {
  const late = 'ES_A_1_1_shot_3_ks00000003.png';
  vi.mocked(cp).mockImplementationOnce(async (picture, copy, options) => {
    await cp(picture, copy, options);
    rmSync(picture);
    dropScreenshot(journal, FIRST);
    writeFileSync(join(data, 'screenshots', late), late);
    add(late);
  });
  expect(await move(join(folder, 'Pictures'))).toMatchObject({ ok: true, moved: 2 });
  expect(screenshotFiles(join(folder, pictures))).toEqual([SECOND, late]);
  expect(existsSync(join(data, 'screenshots'))).toBe(false);
});

it.each([
  { name: 'one picture', path: join('screenshots', FIRST), moved: [SECOND] },
  { name: 'the whole folder', path: 'screenshots', moved: [] },
])('leaves what can’t be read where it is, and says so: $name', async ({ path, moved }) => {
  makeUnreadable(join(data, path));
  const files = 2 - moved.length;
  expect(await mediaState(journal)).toMatchObject({ missing: moved.length === 0 ? 2 : 0 });
  expect(await move(join(folder, 'Pictures'))).toMatchObject({
    ok: true,
    moved: moved.length,
    left: { files, folder: join(data, 'screenshots') },
  });
  expect(existsSync(join(data, 'screenshots', FIRST))).toBe(true);
  expect(screenshotFiles(join(folder, pictures))).toEqual(moved);
});

it.each([
  {
    name: 'as the first one is copied',
    during: (leave: () => void) =>
      vi.mocked(cp).mockImplementationOnce(async (picture, copy, options) => {
        leave();
        await cp(picture, copy, options);
      }),
  },
  {
    name: 'after that',
    during: (leave: () => void) =>
      vi.mocked(open).mockImplementationOnce((path, flags) => {
        leave();
        return open(path, flags);
      }),
  },
])('stays with the old folder when its drive is taken away $name', async ({ during }) => {
  during(() => renameSync(join(data, 'screenshots'), join(folder, 'away')));
  expect(await move(join(folder, 'Pictures'))).toEqual({
    ok: false,
    message: "That place can't be found. Is the drive connected? Nothing was moved.",
  });
  expect(screenshotsFolder()).toBe(join(data, 'screenshots'));
  expect(readdirSync(join(folder, 'away'))).toEqual([FIRST, SECOND]);
});

it.each([
  {
    name: 'a failed backup',
    arrange: () => afterBackup.mockResolvedValue({ ok: false, message: 'The drive is full.' }),
    place: 'Pictures',
    message: 'Nothing was moved: the backup first failed. The drive is full.',
  },
  {
    name: "the program's own folder",
    arrange: () => {},
    place: join('data', 'browser'),
    message: "Choose a place outside Kestrune's own data folder, or use the default.",
  },
  {
    name: 'another path to the same folder',
    arrange: () => symlinkSync(join(data, 'screenshots'), join(folder, 'Kestrune screenshots'), 'junction'),
    place: 'Kestrune screenshots',
    message: 'Choose a place outside the current screenshots folder.',
  },
  {
    name: 'a picture that can’t be copied',
    arrange: () => mkdirSync(join(folder, pictures, SECOND), { recursive: true }),
    place: 'Pictures',
    // What is wrong with it, each system says in its own way.
    message: expect.stringContaining('Nothing was moved.'),
  },
  {
    name: 'a choice that can’t be saved',
    arrange: () => mkdirSync(join(data, 'media-folder.json')),
    place: 'Pictures',
    message: expect.stringContaining('Nothing was moved.'),
  },
])('leaves all as it was: $name', async ({ arrange, place, message }) => {
  arrange();
  expect(await move(join(folder, place))).toEqual({ ok: false, message });
  expect(screenshotsFolder()).toBe(join(data, 'screenshots'));
  expect(readdirSync(join(data, 'screenshots'))).toEqual([FIRST, SECOND]);
  expect(existsSync(join(folder, pictures, FIRST))).toBe(false);
});

it('can’t move into its own folder', async () => {
  await move(join(folder, 'Pictures'));
  expect(await move(join(folder, pictures, 'more'))).toEqual({
    ok: false,
    message: 'Choose a place outside the current screenshots folder.',
  });
  expect(screenshotFiles(join(folder, pictures))).toEqual([FIRST, SECOND]);
});

it('makes a chosen folder that is gone anew in the same place, and finds the pictures of an old one', async () => {
  await move(join(folder, 'Pictures'));
  renameSync(join(folder, 'Pictures'), join(folder, 'away'));
  expect(await mediaState(journal)).toMatchObject({ found: false, files: 0, missing: 2 });
  expect(await move(join(folder, 'Pictures'))).toMatchObject({
    ok: true,
    moved: 0,
    state: { found: true, missing: 2 },
  });
  // One of them from a backup, which the trader has drawn on since.
  writeFileSync(join(folder, pictures, FIRST), 'drawn on');
  expect(await move(join(folder, 'away'))).toMatchObject({ ok: true, moved: 1, state: { files: 2, missing: 0 } });
  expect(readFileSync(join(folder, 'away', 'Kestrune screenshots', FIRST), 'utf8')).toBe('drawn on');
});

it('goes on with the chosen folder though another program holds the note of it as the program starts', async () => {
  await move(join(folder, 'Pictures'));
  vi.mocked(readFileSync).mockImplementationOnce(() => {
    throw Object.assign(new Error('held'), { code: 'EBUSY' });
  });
  loadMediaFolder(data);
  expect(screenshotsFolder()).toBe(join(folder, pictures));
});

it('neither takes nor removes pictures from a folder that another journal uses too', async () => {
  await move(join(folder, 'Pictures'));
  const others = ['Kestrune on LAPTOP 0123abcd.txt'];
  for (const name of [STRANGE, ...others]) writeFileSync(join(folder, pictures, name), name);
  expect(await mediaState(journal)).toMatchObject({ unattached: { files: 1 }, others });
  expect(await removeUnattached(journal)).toEqual({ files: 0, bytes: 0 });
  // A journal that was copied from this one names the same pictures, also those that this one removes for good.
  await deleteScreenshotFiles(join(folder, pictures), [SECOND]);
  expect(await move(null)).toMatchObject({ moved: 2 });
  expect(readdirSync(join(folder, pictures)).sort()).toEqual([STRANGE, FIRST, SECOND, ...others].sort());
});

it('removes only the pictures that nothing names, not even in the bin', async () => {
  writeFileSync(join(data, 'screenshots', STRANGE), '1234567');
  expect(await mediaState(journal)).toMatchObject({ files: 3, unattached: { files: 1, bytes: 7 } });
  expect(await removeUnattached(journal)).toEqual({ files: 1, bytes: 7 });
  expect(readdirSync(join(data, 'screenshots'))).toEqual([FIRST, SECOND]);
});

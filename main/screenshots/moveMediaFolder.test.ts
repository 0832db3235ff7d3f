import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { Journal } from '../store/database';
import { addScreenshot, deleteScreenshot } from '../store/screenshots';
import { openTestJournal, saveTestTrade } from '../store/testJournal';
import { loadMediaFolder, screenshotsFolder } from './mediaFolder';
import { mediaState, removeUnattached } from './mediaState';
import { moveMediaFolder } from './moveMediaFolder';

const [FIRST, SECOND] = ['ES_A_1_1_shot_1_ks00000001.png', 'ES_A_1_1_shot_2_ks00000002.png'];
const LEGACY = '01234567-89ab-cdef-0123-456789abcdef.png';

let folder: string;
let data: string;
let journal: Journal;
const backUp = vi.fn();
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  backUp.mockReset().mockReturnValue({ ok: true });
  folder = mkdtempSync(join(tmpdir(), 'kestrune-'));
  data = join(folder, 'data');
  mkdirSync(join(data, 'screenshots'), { recursive: true });
  loadMediaFolder(data);
  for (const name of [FIRST, SECOND]) writeFileSync(join(data, 'screenshots', name), name);
  journal = openTestJournal();
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true });
});

const pictures = join('Pictures', 'Kestrune screenshots');

it('moves the pictures to a folder of their own, and back', () => {
  writeFileSync(join(data, 'screenshots', 'list.txt'), 'the trader’s own');
  const moved = moveMediaFolder(journal, join(folder, 'Pictures'), backUp);
  expect(moved).toMatchObject({ ok: true, moved: 2, state: { folder: join(folder, pictures), files: 2 } });
  expect(readdirSync(join(data, 'screenshots'))).toEqual(['list.txt']);

  loadMediaFolder(data);
  expect(moveMediaFolder(journal, join(folder, pictures), backUp)).toEqual({
    ok: false,
    message: 'Screenshots are already kept there.',
  });

  expect(moveMediaFolder(journal, null, backUp)).toMatchObject({ ok: true, moved: 2, state: { isDefault: true } });
  expect(existsSync(join(folder, pictures))).toBe(false);
  expect(readFileSync(join(data, 'screenshots', FIRST), 'utf8')).toBe(FIRST);
  loadMediaFolder(data);
  expect(screenshotsFolder()).toBe(join(data, 'screenshots'));
});

it.each([
  {
    name: 'a failed backup',
    arrange: () => backUp.mockReturnValue({ ok: false, message: 'The drive is full.' }),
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
    message: 'Something went wrong while moving the screenshots. Nothing was moved.',
  },
  {
    name: 'a choice that can’t be saved',
    arrange: () => mkdirSync(join(data, 'media-folder.json')),
    place: 'Pictures',
    // What is wrong with it, each system says in its own way.
    message: expect.stringContaining('Nothing was moved.'),
  },
])('leaves all as it was: $name', ({ arrange, place, message }) => {
  arrange();
  expect(moveMediaFolder(journal, join(folder, place), backUp)).toEqual({ ok: false, message });
  expect(screenshotsFolder()).toBe(join(data, 'screenshots'));
  expect(readdirSync(join(data, 'screenshots'))).toEqual([FIRST, SECOND]);
  expect(existsSync(join(folder, pictures, FIRST))).toBe(false);
});

it('can’t move into its own folder', () => {
  moveMediaFolder(journal, join(folder, 'Pictures'), backUp);
  expect(moveMediaFolder(journal, join(folder, pictures, 'more'), backUp)).toEqual({
    ok: false,
    message: 'Choose a place outside the current screenshots folder.',
  });
  expect(readdirSync(join(folder, pictures))).toEqual([FIRST, SECOND]);
});

it('removes only the pictures that nothing names, not even in the bin', async () => {
  writeFileSync(join(data, 'screenshots', LEGACY), '1234567');
  const parent = { tradeId: saveTestTrade(journal) };
  addScreenshot(journal, { parent, fileName: FIRST, capturedAt: '' });
  deleteScreenshot(journal, addScreenshot(journal, { parent, fileName: SECOND, capturedAt: '' }));
  expect(mediaState(journal)).toMatchObject({ files: 3, unattached: { files: 1, bytes: 7 } });
  expect(await removeUnattached(journal)).toEqual({ files: 1, bytes: 7 });
  expect(readdirSync(join(data, 'screenshots'))).toEqual([FIRST, SECOND]);
});

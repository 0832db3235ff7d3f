/*
 * Tries out the renaming of screenshots still stored under a mere mark, on a temporary data folder
 * and a test journal opened anew for each test. The folder is loaded first, since the renaming
 * looks there for the files. The tests compare records with files after a full run, after a failed
 * update and after a run cut off between the two.
 */
import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Journal } from '../store/database';
import { addScreenshot, listScreenshots } from '../store/screenshots';
import { openTestJournal, saveTestTrade } from '../store/testJournal';
import { loadMediaFolder } from './mediaFolder';
import { removeUnattached } from './mediaState';
import { renameLegacyScreenshots } from './renameLegacyScreenshots';
import { findPicture } from './screenshotFiles';

let data: string;
let shots: string;
let journal: Journal;
let parent: { tradeId: number };
beforeEach(() => {
  data = mkdtempSync(join(tmpdir(), 'kestrune-'));
  shots = join(data, 'screenshots');
  mkdirSync(shots);
  loadMediaFolder(data);
  journal = openTestJournal();
  const trade = { account: 'Sim 1', contract: 'ESZ24', entryTime: '2024-11-05T09:30:12.250' };
  parent = { tradeId: saveTestTrade(journal, trade) };
});
afterEach(() => rmSync(data, { recursive: true }));

/**
 * The digit ends the eight characters that a renamed file keeps as its mark: legacy(1) yields
 * 89012341. With more than one digit the name would no longer fit the legacy pattern.
 */
const legacy = (number: number) => `01234567-89ab-cdef-0123-45678901234${number}.jpg`;

it('names them after their trade, the moment in their caption and their place', async () => {
  // The first two give fill2 and exit, whatever their case or leading space. "Entrance" doesn't
  // begin with the word entry, so it becomes shot, as does the empty caption.
  const captions = ['Fill 2 taken', ' EXIT · Chart', 'Entrance', ''];
  captions.forEach((caption, index) => {
    writeFileSync(join(shots, legacy(index)), '');
    addScreenshot(journal, { parent, fileName: legacy(index), caption, capturedAt: '' });
  });
  // A file without a record, then a record without a file: neither may be renamed or counted.
  writeFileSync(join(shots, legacy(8)), '');
  addScreenshot(journal, { parent, fileName: legacy(9), capturedAt: '' });

  expect(await renameLegacyScreenshots(journal)).toBe(4);
  const names = listScreenshots(journal, parent).map((shot) => shot.fileName);
  const stem = 'ESZ24_Sim-1_20241105_093012';
  expect(names.map((name) => name.replace(/_ks[0-9a-f]{8}/, ''))).toEqual([
    `${stem}_fill2_1.jpg`,
    `${stem}_exit_2.jpg`,
    `${stem}_shot_3.jpg`,
    `${stem}_shot_4.jpg`,
    legacy(9),
  ]);
  expect(readdirSync(shots).sort()).toEqual([legacy(8), ...names.slice(0, 4)].sort());
  expect(await renameLegacyScreenshots(journal)).toBe(0);
});

it('keeps the old name when the new one can’t be recorded', async () => {
  writeFileSync(join(shots, legacy(1)), '');
  addScreenshot(journal, { parent, fileName: legacy(1), capturedAt: '' });
  // The update fails only after the file has got its new name, so the old one is back only if the
  // undo steps ran.
  journal.exec(`CREATE TRIGGER full BEFORE UPDATE ON screenshots BEGIN SELECT RAISE(ABORT, 'disk full'); END`);
  await expect(renameLegacyScreenshots(journal)).rejects.toThrow('disk full');
  expect(readdirSync(shots)).toEqual([legacy(1)]);
});

it('loses no picture whose record was cut off after its file had been renamed', async () => {
  addScreenshot(journal, { parent, fileName: legacy(1), capturedAt: '' });
  const renamed = 'ESZ24_Sim-1_20241105_093012_shot_1_ks89012341.jpg';
  writeFileSync(join(shots, renamed), '');
  expect(await findPicture(shots, legacy(1))).toBe(join(shots, renamed));
  expect(await removeUnattached(journal)).toEqual({ files: 0, bytes: 0 });

  // Counts as one though no file moves: the ending 89012341.jpg leads to the renamed file, and
  // just the record is updated.
  expect(await renameLegacyScreenshots(journal)).toBe(1);
  expect(listScreenshots(journal, parent).map((shot) => shot.fileName)).toEqual([renamed]);
  // A page that was loaded before still asks for the old one.
  expect(await findPicture(shots, legacy(1))).toBe(join(shots, renamed));
});

/*
 * Checks how the journal's picture names are matched against the files of a folder and their
 * sizes, with one picture for each case: renamed, binned, empty, gone and unknown to the journal.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { addScreenshot, binScreenshot } from '../store/screenshots';
import { openTestJournal, saveTestTrade } from '../store/testJournal';
import { missingPictures, pictureSizes } from './wholePictures';

const KEPT = 'ES_Sim1_20241105_093012_shot_1_ks00000001.png';
/**
 * Shares the ending 00000001.png with KEPT, so it is found as that picture under another name.
 */
const RENAMED = 'ES_Sim1_20241105_093012_entry_1_ks00000001.png';
const BINNED = 'ES_Sim1_20241105_093012_shot_2_ks00000002.png';
const EMPTY = 'ES_Sim1_20241105_093012_shot_3_ks00000003.png';
const GONE = 'ES_Sim1_20241105_093012_shot_4_ks00000004.png';
const FOREIGN = 'ES_Sim1_20241105_093012_shot_5_ks00000005.png';

it('tells which of a journal’s pictures a folder lacks; an empty file is none', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-whole-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const journal = openTestJournal();
  const parent = { tradeId: saveTestTrade(journal) };
  const [, binned] = [KEPT, BINNED, EMPTY, GONE].map((fileName) =>
    addScreenshot(journal, { parent, fileName, capturedAt: '' }),
  );
  binScreenshot(journal, binned ?? 0);
  for (const file of [RENAMED, BINNED, FOREIGN]) writeFileSync(join(folder, file), 'picture');
  writeFileSync(join(folder, EMPTY), '');

  // KEPT is found through its ending, and FOREIGN goes unmentioned since only names from the
  // journal are looked up.
  expect(missingPictures(journal, await pictureSizes(folder))).toEqual([EMPTY, GONE]);
  // A missing folder gives no sizes rather than an error, so all four names are lacking, the
  // binned one too.
  const none = await pictureSizes(join(folder, 'none'));
  expect(missingPictures(journal, none)).toEqual([KEPT, BINNED, EMPTY, GONE]);
});

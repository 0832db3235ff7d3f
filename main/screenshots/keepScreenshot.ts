import { writeFileSync } from 'node:fs';
import { readFile, stat, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { SCREENSHOTS_DRIVE_FULL } from '../../shared/settings/media';
import { discardFile, settleFiles } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { isDriveFull } from '../store/isDriveFull';
import { newScreenshotFileName, type ScreenshotNaming } from '../store/screenshotNames';
import { addScreenshot, dropScreenshot, type NewScreenshot } from '../store/screenshots';
import { folderForPictures, screenshotsFolder } from './mediaFolder';
import { findPicture } from './screenshotFiles';

type NewPicture = Omit<NewScreenshot, 'fileName'> & ScreenshotNaming;

/**
 * Keeps a picture in the screenshots folder. When this ends it is safely on its drive, so that the original may go; when
 * it fails, nothing of it stays.
 */
export async function keepScreenshot(journal: Journal, bytes: Uint8Array, picture: NewPicture): Promise<void> {
  try {
    await settleScreenshot(journal, writeScreenshot(journal, bytes, picture), bytes.length);
  } catch (error) {
    throw isDriveFull(error) ? new Error(SCREENSHOTS_DRIVE_FULL, { cause: error }) : error;
  }
}

async function settleScreenshot(journal: Journal, fileName: string, size: number): Promise<void> {
  const folder = screenshotsFolder();
  const path = join(folder, fileName);
  try {
    await settleFiles([path]);
    if ((await stat(path)).size !== size) throw new Error(`Writing ${path} was incomplete.`);
  } catch (error) {
    // It was moved with its folder meanwhile, and is safe there.
    if (screenshotsFolder() !== folder) return;
    dropScreenshot(journal, fileName);
    discardFile(path);
    throw error;
  }
}

/**
 * Writes a picture into the screenshots folder, records it and answers its name. Both happen in one go: a file that no
 * record names yet could be taken for a leftover, or stay behind when the folder moves.
 */
export function writeScreenshot(journal: Journal, bytes: Uint8Array, picture: NewPicture): string {
  const fileName = newScreenshotFileName(journal, picture.parent, picture);
  const path = join(folderForPictures(), fileName);
  try {
    writeFileSync(path, bytes);
    addScreenshot(journal, { ...picture, fileName });
    return fileName;
  } catch (error) {
    discardFile(path);
    throw error;
  }
}

/**
 * Makes sure that a PNG picture which was recorded before is there whole: a power cut can leave its record with an empty
 * file, or with one that ends in the middle.
 */
export async function completeScreenshot(fileName: string, original: Uint8Array): Promise<void> {
  const folder = folderForPictures();
  const path = (await findPicture(folder, fileName)) ?? join(folder, fileName);
  const kept = await readFile(path).catch(() => null);
  // The trader may have drawn on it since, so that it needn't be the same.
  if (!kept?.subarray(-PNG_END.length).equals(PNG_END)) await writeFile(path, original);
  await settleFiles([path]);
  // Moved meanwhile, the folder took along only what was whole.
  if (screenshotsFolder() !== folder) await completeScreenshot(fileName, original);
}

const PNG_END = Buffer.from('IEND\xaeB`\x82', 'latin1');

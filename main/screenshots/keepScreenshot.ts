import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { discardFile } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { newScreenshotFileName, type ScreenshotNaming } from '../store/screenshotNames';
import { addScreenshot, type NewScreenshot } from '../store/screenshots';

type NewPicture = Omit<NewScreenshot, 'fileName'> & ScreenshotNaming;

/**
 * Writes a picture into the screenshots folder and records it. Both happen in one go: a file that no record names
 * yet could be taken for a leftover, or stay behind when the folder moves.
 */
export function keepScreenshot(journal: Journal, folder: string, bytes: Uint8Array, picture: NewPicture): void {
  const fileName = newScreenshotFileName(journal, picture.parent, picture);
  const path = join(folder, fileName);
  mkdirSync(folder, { recursive: true });
  try {
    writeFileSync(path, bytes);
    addScreenshot(journal, { ...picture, fileName });
  } catch (error) {
    discardFile(path);
    throw error;
  }
}

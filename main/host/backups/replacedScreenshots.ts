import { join } from 'node:path';
import { deleteScreenshotFiles } from '../../screenshots/deleteScreenshotFiles';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { pictureFinder } from '../../screenshots/screenshotFiles';
import { wholePictures } from '../../screenshots/wholePictures';
import type { Journal } from '../../store/database';
import { namedScreenshots } from '../../store/screenshots';
import { SCREENSHOTS, type StoredBackup } from './backupFolder';

/** What a journal that is about to be replaced calls its screenshots; nothing when it is damaged and so can't tell. */
export function screenshotsIn(journal: Journal): string[] {
  try {
    return namedScreenshots(journal);
  } catch (error) {
    console.error('Reading the replaced journal failed', error);
    return [];
  }
}

/**
 * Removes a replaced journal's screenshots that its safety copy holds whole. The restored one keeps those that it names as
 * well, and whatever else is in the folder is someone else's.
 */
export async function removeReplaced(names: readonly string[], safetyCopy: StoredBackup): Promise<void> {
  const find = pictureFinder(await wholePictures(join(safetyCopy.folder, SCREENSHOTS)));
  const kept = names.filter((name) => find(name) !== undefined);
  await deleteScreenshotFiles(screenshotsFolder(), kept);
}

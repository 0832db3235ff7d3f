import { readFile } from 'node:fs/promises';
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
 * Removes a replaced journal's screenshots that its safety copy holds just as they are. The restored one keeps those that
 * it names as well, and whatever else is in the folder is someone else's.
 */
export async function removeReplaced(
  restored: Journal,
  names: readonly string[],
  safetyCopy: StoredBackup,
): Promise<void> {
  const [folder, copies] = [screenshotsFolder(), join(safetyCopy.folder, SCREENSHOTS)];
  const find = pictureFinder(await wholePictures(copies));
  const named = new Set(screenshotsIn(restored));
  const kept: string[] = [];
  for (const name of names) {
    const copy = named.has(name) ? undefined : find(name);
    if (copy !== undefined && (await areSame(join(folder, name), join(copies, copy)))) kept.push(name);
  }
  await deleteScreenshotFiles(folder, kept);
}

/** What couldn't be read when the safety copy was made is there as an older backup had it. */
async function areSame(picture: string, copy: string): Promise<boolean> {
  try {
    return (await readFile(picture)).equals(await readFile(copy));
  } catch {
    return false;
  }
}

import { join } from 'node:path';
import { discardFiles } from '../../platform/fileSteps';
import { copyPictures } from '../../screenshots/copyPictures';
import { pictureFinder } from '../../screenshots/screenshotFiles';
import { wholePictures } from '../../screenshots/wholePictures';
import type { Journal } from '../../store/database';
import { SCREENSHOTS } from './backupFolder';
import { mayHave } from './backupManifest';
import { ownBackups } from './ownBackups';

/**
 * Completes a new backup: brings the pictures that it lacks from the newest of the journal's backups that has them, so
 * that none of those must stay for a few of its pictures. Answers which are still missing; all, when there is no room.
 */
export async function takeFromBackups(
  journal: Journal,
  backupFolder: string,
  folder: string,
  missing: string[],
): Promise<string[]> {
  // A damaged journal, which names none, can't tell which backups are its own.
  if (missing.length === 0) return missing;
  const to = join(folder, SCREENSHOTS);
  const taken: string[] = [];
  try {
    let left = missing;
    for (const backup of await ownBackups(journal, backupFolder)) {
      if (!mayHave(backup, left)) continue;
      const from = join(backup.folder, SCREENSHOTS);
      const there = left.map(pictureFinder(await wholePictures(from))).filter((name) => name !== undefined);
      taken.push(...there);
      const find = pictureFinder(await copyPictures(from, to, there));
      left = left.filter((name) => find(name) === undefined);
    }
    return left;
  } catch (error) {
    console.error('Taking screenshots from older backups failed', error);
    // The rest of the backup needs the room.
    await discardFiles(taken.map((name) => join(to, name)));
    return missing;
  }
}

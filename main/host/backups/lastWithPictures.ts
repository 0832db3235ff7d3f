import { join } from 'node:path';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { pictureFinder } from '../../screenshots/screenshotFiles';
import { wholePictures } from '../../screenshots/wholePictures';
import type { Journal } from '../../store/database';
import { namedScreenshots } from '../../store/screenshots';
import { SCREENSHOTS, type StoredBackup } from './backupFolder';
import { agesNow, LATEST_TAKEN, mayBeMissed } from './beforeRestores';

type Choice = { old: readonly StoredBackup[]; staying: readonly StoredBackup[] };

/**
 * Those of the old backups that hold the last copy of a picture: of one that the journal names or that of a backup that
 * stays, or that a restore took from it not long ago.
 */
export async function lastWithPictures(journal: Journal, { old, staying }: Choice): Promise<StoredBackup[]> {
  if (old.length === 0) return [];
  const ageOf = agesNow(journal);
  const takenBack = old.filter((backup) => mayBeMissed(backup, ageOf)).slice(0, LATEST_TAKEN);
  let missing = [
    ...namedScreenshots(journal),
    ...staying.flatMap(({ missingScreenshots }) => missingScreenshots),
    ...(await Promise.all(takenBack.map(picturesIn))).flat(),
  ];
  /** Answers whether some of those missing until then are among the pictures. */
  const find = (pictures: readonly string[]): boolean => {
    const isThere = pictureFinder(pictures);
    const before = missing.length;
    missing = missing.filter((name) => isThere(name) === undefined);
    return missing.length < before;
  };
  find(await wholePictures(screenshotsFolder()));
  for (const backup of staying) if (missing.length > 0) find(await picturesIn(backup));
  const last: StoredBackup[] = [];
  for (const backup of old) if (missing.length > 0 && find(await picturesIn(backup))) last.push(backup);
  return last;
}

function picturesIn({ folder }: StoredBackup): Promise<string[]> {
  return wholePictures(join(folder, SCREENSHOTS));
}

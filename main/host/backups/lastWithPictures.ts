import { join } from 'node:path';
import { listPictures, pictureFinder } from '../../screenshots/screenshotFiles';
import { isWhole, unreadableIn, wholePictures } from '../../screenshots/wholePictures';
import type { Journal } from '../../store/database';
import { namedScreenshots } from '../../store/screenshots';
import { SCREENSHOTS, type StoredBackup } from './backupFolder';
import { mayHave } from './backupManifest';
import { agesNow, LATEST_TAKEN, mayBeMissed } from './beforeRestores';

type Choice = {
  old: readonly StoredBackup[];
  staying: readonly StoredBackup[];
  /** The one of those staying that was made right before. */
  made: StoredBackup | undefined;
};

/**
 * Those of the old backups that hold the last copy of a picture: of one that the journal names or that of a backup that
 * stays, or that a restore took from it not long ago. What the screenshots folder can give, the newest backup has as well.
 */
export async function lastWithPictures(journal: Journal, { old, staying, made }: Choice): Promise<StoredBackup[]> {
  if (old.length === 0) return [];
  const ageOf = agesNow(journal);
  const takenBack = old.filter((backup) => mayBeMissed(backup, ageOf)).slice(0, LATEST_TAKEN);
  const needed = new Set([
    ...namedScreenshots(journal),
    ...staying.flatMap(({ missingScreenshots }) => missingScreenshots),
    ...(await Promise.all(takenBack.map(picturesIn))).flat(),
  ]);
  // Its pictures were read as it was made; to read them all again would take as long.
  const isInMade = pictureFinder(made === undefined ? [] : await picturesIn(made));
  let missing = [...needed].filter((name) => isInMade(name) === undefined);
  /** Answers whether a backup can give some of those missing until then. */
  const find = async (backup: StoredBackup): Promise<boolean> => {
    if (!mayHave(backup, missing)) return false;
    const left = await unreadableIn(join(backup.folder, SCREENSHOTS), missing);
    const hasSome = left.length < missing.length;
    missing = left;
    return hasSome;
  };
  for (const backup of staying) await find(backup);
  const last: StoredBackup[] = [];
  for (const backup of old) if (await find(backup)) last.push(backup);
  for (const backup of old) if (!last.includes(backup) && (await mayGiveLater(backup, missing))) last.push(backup);
  return last;
}

function picturesIn({ folder }: StoredBackup): Promise<string[]> {
  return wholePictures(join(folder, SCREENSHOTS));
}

/** Whether a backup has pictures that no other can give. What can't be read now, on a network drive say, may be later. */
async function mayGiveLater({ folder }: StoredBackup, names: readonly string[]): Promise<boolean> {
  const screenshots = join(folder, SCREENSHOTS);
  try {
    const find = pictureFinder(await listPictures(screenshots));
    return names.map(find).some((name) => name !== undefined && isWhole(join(screenshots, name)));
  } catch {
    return true;
  }
}

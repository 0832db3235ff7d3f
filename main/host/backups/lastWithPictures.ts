import { join } from 'node:path';
import { pictureFinder } from '../../screenshots/screenshotFiles';
import { isReadable, wholePictures } from '../../screenshots/wholePictures';
import type { Journal } from '../../store/database';
import { namedScreenshots } from '../../store/screenshots';
import { SCREENSHOTS, type StoredBackup } from './backupFolder';
import { mayHave } from './backupManifest';
import { agesNow, LATEST_TAKEN, mayBeMissed } from './beforeRestores';

type Choice = { old: readonly StoredBackup[]; staying: readonly StoredBackup[] };

/**
 * Those of the old backups that hold the last readable copy of a picture: of one that the journal names or that of a
 * backup that stays, or that a restore took from it not long ago. What the screenshots folder can give, the newest backup
 * has as well.
 */
export async function lastWithPictures(journal: Journal, { old, staying }: Choice): Promise<StoredBackup[]> {
  if (old.length === 0) return [];
  const ageOf = agesNow(journal);
  const takenBack = old.filter((backup) => mayBeMissed(backup, ageOf)).slice(0, LATEST_TAKEN);
  let missing = [
    ...new Set([
      ...namedScreenshots(journal),
      ...staying.flatMap(({ missingScreenshots }) => missingScreenshots),
      ...(await Promise.all(takenBack.map(picturesIn))).flat(),
    ]),
  ];
  /** Answers whether a backup can give some of those missing until then. */
  const find = async (backup: StoredBackup): Promise<boolean> => {
    if (!mayHave(backup, missing)) return false;
    const isThere = pictureFinder(await picturesIn(backup));
    // Those of the newest were read as it was made; to read them all again would take as long.
    const canGive = async (picture: string | undefined) =>
      picture !== undefined && (backup === staying[0] || (await isReadable(join(backup.folder, SCREENSHOTS, picture))));
    const left: string[] = [];
    for (const name of missing) if (!(await canGive(isThere(name)))) left.push(name);
    const hasSome = left.length < missing.length;
    missing = left;
    return hasSome;
  };
  for (const backup of staying) await find(backup);
  const last: StoredBackup[] = [];
  for (const backup of old) if (await find(backup)) last.push(backup);
  return last;
}

function picturesIn({ folder }: StoredBackup): Promise<string[]> {
  return wholePictures(join(folder, SCREENSHOTS));
}

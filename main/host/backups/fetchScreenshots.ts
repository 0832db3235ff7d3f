import { join } from 'node:path';
import { discardFiles } from '../../platform/fileSteps';
import { pictureCopier } from '../../screenshots/copyPictures';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { pictureFinder } from '../../screenshots/screenshotFiles';
import { pictureSizes, sizesToTake, unreadableIn } from '../../screenshots/wholePictures';
import type { Journal } from '../../store/database';
import { namedScreenshots } from '../../store/screenshots';
import { SCREENSHOTS, type StoredBackup } from './backupFolder';

/**
 * Brings from a backup the screenshots that the restored journal names and that are missing in their own, were
 * cut off there or can't be read. Others in the backup are someone else's. Answers how many the journal goes without.
 * `needBackup` fails when the backup has gone, which looks like one without screenshots.
 */
export async function fetchScreenshots(
  restored: Journal,
  backup: StoredBackup,
  needBackup: (backup: StoredBackup) => Promise<void>,
): Promise<number> {
  const [from, to] = [join(backup.folder, SCREENSHOTS), screenshotsFolder()];
  const sizes = await sizesToTake(from);
  const findHeld = pictureFinder([...sizes.keys()]);
  const heldAmong = (names: readonly string[]) => names.map(findHeld).filter((name) => name !== undefined);
  const named = namedScreenshots(restored);
  const held = heldAmong(named);
  // What lies in a folder that can't be read is neither replaced nor removed.
  const sizesHere = held.length === 0 ? new Map<string, number>() : await pictureSizes(to);
  const findHere = pictureFinder([...sizesHere.keys()]);
  const sizeHere = (name: string) => sizesHere.get(findHere(name) ?? '') ?? 0;
  const copy = pictureCopier();
  // Beside one that was renamed since the backup, a copy under the old name would never be seen.
  const bring = async (name: string) => {
    if (!(await copy(join(from, name), join(to, findHere(name) ?? name)))) await needBackup(backup);
  };

  const smaller = held.filter((name) => (sizes.get(name) ?? 0) > sizeHere(name));
  try {
    for (const name of smaller) await bring(name);
    await needBackup(backup);
  } catch (error) {
    // Nothing would need the new ones, and they may have filled the drive.
    await discardFiles(smaller.filter((name) => findHere(name) === undefined).map((name) => join(to, name)));
    throw error;
  }

  const lacking = await unreadableIn(to, named);
  const unreadable = heldAmong(lacking).filter((name) => sizes.get(name) === sizeHere(name));
  if (unreadable.length === 0) return lacking.length;
  await replaceSome(unreadable, bring);
  return (await unreadableIn(to, named)).length;
}

/** After so many that can't be replaced, the others are left as they are: each takes its time. */
const MAX_REFUSED = 3;

/** Whatever keeps a screenshot from being read may keep it from being replaced as well. */
async function replaceSome(names: readonly string[], replace: (name: string) => Promise<void>): Promise<void> {
  let refused = 0;
  for (const name of names) {
    if (refused === MAX_REFUSED) return;
    await replace(name).catch((error) => {
      console.error('Replacing a screenshot failed', error);
      refused += 1;
    });
  }
}

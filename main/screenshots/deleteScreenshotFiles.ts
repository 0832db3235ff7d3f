import { join } from 'node:path';
import { discardFiles } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { namedScreenshots } from '../store/screenshots';
import { listOtherUsers } from './folderUsers';
import { applicationDataFolder } from './mediaFolder';
import { isScreenshotFileName, pictureFinder } from './screenshotFiles';

type Deletion = { folder: string; names: readonly string[] };

let underWay: Promise<void> = Promise.resolve();
/** What is to go once another journal has taken the place of this one; null while none does. */
let waiting: Deletion[] | null = null;

/**
 * Deletes screenshot files that the journal doesn't name any more. What named them is gone already, so that one which
 * can't be deleted is no failure: it counts as unattached from then on.
 */
export async function deleteScreenshotFiles(folder: string, names: readonly string[]): Promise<void> {
  if (waiting !== null) {
    waiting.push({ folder, names });
    return;
  }
  const deletion = discardOwn({ folder, names });
  underWay = Promise.all([underWay, deletion]).then(() => {});
  await deletion;
}

async function discardOwn({ folder, names }: Deletion): Promise<void> {
  try {
    // Another journal that began as a copy of this one names the same pictures.
    if ((await listOtherUsers(folder, applicationDataFolder())).length > 0) return;
    await discardFiles(names.filter(isScreenshotFileName).map((name) => join(folder, name)));
  } catch (error) {
    console.error('Removing old screenshots failed', folder, error);
  }
}

/**
 * Lets no screenshot file go while another journal is put in the place of this one: it may name what was just removed
 * for good. What neither names goes afterwards.
 */
export async function keepScreenshotFiles(journal: Journal, swap: () => Promise<void>): Promise<void> {
  const held: Deletion[] = [];
  waiting = held;
  try {
    await underWay;
    await swap();
  } finally {
    waiting = null;
    const isUnnamed = unnamed(journal);
    for (const { folder, names } of held) await discardOwn({ folder, names: names.filter(isUnnamed) });
  }
}

function unnamed(journal: Journal): (name: string) => boolean {
  try {
    const find = pictureFinder(namedScreenshots(journal));
    return (name) => find(name) === undefined;
  } catch (error) {
    // A damaged journal can't tell, and the program may just be ending.
    console.error('Removing old screenshots failed', error);
    return () => false;
  }
}

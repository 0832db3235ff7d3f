import { basename, join } from 'node:path';
import { discardFiles } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { namedScreenshots } from '../store/screenshots';
import { isScreenshotFileName, pictureFinder } from './screenshotFiles';

let underWay: Promise<void> = Promise.resolve();
/** What is to go once another journal has taken the place of this one; null while none does. */
let waiting: string[] | null = null;

/**
 * Deletes screenshot files that nothing names any more. What named them is gone already, so that one which can't be
 * deleted is no failure: it counts as unattached from then on.
 */
export async function deleteScreenshotFiles(folder: string, names: readonly string[]): Promise<void> {
  const files = names.filter(isScreenshotFileName).map((name) => join(folder, name));
  if (waiting !== null) {
    waiting.push(...files);
    return;
  }
  const deletion = discardFiles(files);
  underWay = Promise.all([underWay, deletion]).then(() => {});
  await deletion;
}

/**
 * Lets no screenshot file go while another journal is put in the place of this one: it may name what was just removed
 * for good. What neither names goes afterwards.
 */
export async function keepScreenshotFiles(journal: Journal, swap: () => Promise<void>): Promise<void> {
  const held: string[] = [];
  waiting = held;
  try {
    await underWay;
    await swap();
  } finally {
    waiting = null;
    await discardFiles(held.filter(unnamed(journal)));
  }
}

function unnamed(journal: Journal): (file: string) => boolean {
  try {
    const find = pictureFinder(namedScreenshots(journal));
    return (file) => find(basename(file)) === undefined;
  } catch (error) {
    // A damaged journal can't tell, and the program may just be ending.
    console.error('Removing old screenshots failed', error);
    return () => false;
  }
}

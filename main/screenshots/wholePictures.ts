import { statSync } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { whenFree } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { namedScreenshots } from '../store/screenshots';
import { listPictures, pictureFinder } from './screenshotFiles';

/** A power cut or a full drive can leave an empty file behind, which counts as a missing picture everywhere. */
export function isWhole(picture: string): boolean {
  try {
    return statSync(picture).size > 0;
  } catch {
    return false;
  }
}

/** Whether a picture can be read to its end. Its size doesn't tell: a sector may be bad, or the right to read it missing. */
export function isReadable(picture: string, giveUpMs = 0): Promise<boolean> {
  return whenFree(() => readFile(picture), giveUpMs).then(
    () => true,
    () => false,
  );
}

/** The sizes of a folder's pictures by their names; none when it is missing. */
export async function pictureSizes(folder: string): Promise<Map<string, number>> {
  const sizeOf = (name: string) =>
    stat(join(folder, name)).then(
      ({ size }) => size,
      () => 0,
    );
  const names = await listPictures(folder);
  const sizes = new Map(names.map((name) => [name, 0]));
  const left = names.values();
  const ask = async () => {
    for (const name of left) sizes.set(name, await sizeOf(name));
  };
  // Several at once, since on a network drive each answer takes its time; more would keep all other files waiting.
  await Promise.all([ask(), ask(), ask()]);
  return sizes;
}

/** The same for a folder that pictures are only taken from: one that can't be read counts as missing. */
export async function sizesToTake(folder: string): Promise<ReadonlyMap<string, number>> {
  try {
    return await pictureSizes(folder);
  } catch (error) {
    console.error('Reading a folder with screenshots failed', folder, error);
    return new Map();
  }
}

/** The pictures of a folder that are whole; none when it is missing or can't be read. */
export async function wholePictures(folder: string): Promise<string[]> {
  return wholeAmong(await sizesToTake(folder));
}

/** Those of some pictures that are missing in a folder or can't be read there. */
export async function unreadableIn(folder: string, names: readonly string[]): Promise<string[]> {
  const find = pictureFinder(await wholePictures(folder));
  const unreadable: string[] = [];
  for (const name of names) {
    const picture = find(name);
    if (picture === undefined || !(await isReadable(join(folder, picture)))) unreadable.push(name);
  }
  return unreadable;
}

function wholeAmong(sizes: ReadonlyMap<string, number>): string[] {
  return [...sizes].filter(([, size]) => size > 0).map(([name]) => name);
}

/** What a journal calls those of its pictures, in its bin or not, that a folder with these sizes lacks. */
export function missingPictures(journal: Journal, sizes: ReadonlyMap<string, number>): string[] {
  const find = pictureFinder(wholeAmong(sizes));
  return namedScreenshots(journal).filter((name) => find(name) === undefined);
}

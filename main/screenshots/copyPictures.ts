import { cpSync, readFileSync } from 'node:fs';
import { cp, mkdir, rename, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { exists } from '../platform/exists';
import {
  discardFile,
  discardFiles,
  GIVE_UP_MS,
  moveFile,
  settleFile,
  settleFiles,
  whenFree,
} from '../platform/fileSteps';
import { pictureFinder } from './screenshotFiles';
import { isReadable, wholePictures } from './wholePictures';

/**
 * Copies pictures of a folder one by one, while other work goes on: one that is renamed meanwhile is copied under its
 * new name, and what is removed meanwhile or can't be read is left out. Only what can't be written is a failure. Each
 * copy is safely on its drive before it gets its name, and an empty picture isn't copied: whatever happens, no whole one
 * is lost to half of one. Answers the names of the copies.
 */
export async function copyPictures(from: string, to: string, names: readonly string[]): Promise<string[]> {
  const copies: string[] = [];
  if (names.length > 0) await mkdir(to, { recursive: true });
  const copy = pictureCopier();
  for (let left = names; left.length > 0; ) {
    const leftOut = new Set<string>();
    for (const name of left) {
      if (await copy(join(from, name), join(to, name))) copies.push(name);
      else if (await exists(from)) leftOut.add(name);
      else return copies;
    }
    if (leftOut.size === 0) break;
    const find = pictureFinder(await wholePictures(from));
    const there = [...leftOut].map(find).filter((name) => name !== undefined);
    left = there.filter((name) => !leftOut.has(name));
    const [unread, ...others] = there.filter((name) => leftOut.has(name));
    if (unread !== undefined) console.error(`Reading ${others.length + 1} screenshots failed`, join(from, unread));
  }
  return copies;
}

/**
 * Copies one picture after another, and answers false where there is none that can be read. Those that are held are
 * waited for together: one after another, thousands could take hours.
 */
export function pictureCopier(): (picture: string, copy: string) => Promise<boolean> {
  let giveUpMs = GIVE_UP_MS;
  return async (picture, copy) => {
    const began = Date.now();
    const isCopied = await copyPicture(picture, copy, giveUpMs);
    if (!isCopied) giveUpMs -= Date.now() - began;
    return isCopied;
  };
}

/** A link is copied as the file behind it. */
async function copyPicture(picture: string, copy: string, giveUpMs: number, isLast = false): Promise<boolean> {
  const partial = `${copy}.partial`;
  try {
    const { size } = await stat(picture);
    if (size === 0) return false;
    await cp(picture, partial, { preserveTimestamps: true, dereference: true });
    if ((await stat(partial)).size !== size) throw new Error(`Copying ${picture} was incomplete.`);
    await settleFiles([partial]);
    await whenFree(() => rename(partial, copy));
    return true;
  } catch (error) {
    await discardFiles([partial]);
    // The error doesn't tell which side failed.
    if (!(await isReadable(picture, giveUpMs))) return false;
    if (isLast) throw error;
    // Another program may have held the picture until now.
    return copyPicture(picture, copy, giveUpMs, true);
  }
}

/** The same for one picture, where nothing may come in between. */
export function copyPictureNow(picture: string, copy: string): boolean {
  const partial = `${copy}.partial`;
  try {
    cpSync(picture, partial, { preserveTimestamps: true, dereference: true });
    settleFile(partial);
    moveFile(partial, copy);
    return true;
  } catch (error) {
    discardFile(partial);
    if (!isReadableNow(picture)) return false;
    throw error;
  }
}

function isReadableNow(picture: string): boolean {
  try {
    readFileSync(picture);
    return true;
  } catch {
    return false;
  }
}

import { cpSync } from 'node:fs';
import { cp, mkdir, rename, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { isRecord } from '../../shared/values/checks';
import { discardFile, discardFiles, moveFile, settleFile, settleFiles, whenFree } from '../platform/fileSteps';
import { pictureFinder } from './screenshotFiles';
import { wholePictures } from './wholePictures';

/**
 * Copies pictures of a folder one by one, while other work goes on: one that is renamed meanwhile is copied under its
 * new name, and one that is removed has been removed on purpose. Each copy is safely on its drive before it gets its
 * name, and an empty picture isn't copied: whatever happens, no whole one is lost to half of one. Answers the names of
 * the copies.
 */
export async function copyPictures(from: string, to: string, names: readonly string[]): Promise<string[]> {
  const copies: string[] = [];
  if (names.length > 0) await mkdir(to, { recursive: true });
  for (let left = names; left.length > 0; ) {
    const gone: string[] = [];
    for (const name of left) {
      const isCopied = await copyPicture(join(from, name), join(to, name));
      (isCopied ? copies : gone).push(name);
    }
    if (gone.length === 0) break;
    // Fails when the whole folder is gone, since its drive was taken away.
    await stat(from);
    left = gone.map(pictureFinder(await wholePictures(from))).filter((name) => name !== undefined);
  }
  return copies;
}

/** Answers false when there is no picture any more. A link is copied as the file behind it. */
async function copyPicture(picture: string, copy: string): Promise<boolean> {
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
    if (await isMissing(picture)) return false;
    throw error;
  }
}

/** The same for one picture, where nothing may come in between. */
export function copyPictureNow(picture: string, copy: string): void {
  const partial = `${copy}.partial`;
  try {
    cpSync(picture, partial, { preserveTimestamps: true, dereference: true });
    settleFile(partial);
    moveFile(partial, copy);
  } catch (error) {
    discardFile(partial);
    throw error;
  }
}

async function isMissing(file: string): Promise<boolean> {
  try {
    await stat(file);
    return false;
  } catch (error) {
    return isRecord(error) && error.code === 'ENOENT';
  }
}

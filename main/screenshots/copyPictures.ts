import { cp, mkdir, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { isRecord } from '../../shared/values/checks';
import { listPictures, pictureFinder } from './screenshotFiles';

/**
 * Copies pictures of a folder one by one, while other work goes on: one that is renamed meanwhile is copied under its
 * new name, and one that is removed has been removed on purpose. Answers the names of the copies.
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
    left = gone.map(pictureFinder(await listPictures(from))).filter((name) => name !== undefined);
  }
  return copies;
}

/** Answers false when the picture isn't there any more. A link is copied as the file behind it. */
async function copyPicture(picture: string, copy: string): Promise<boolean> {
  try {
    await cp(picture, copy, { preserveTimestamps: true, dereference: true });
    const [before, after] = await Promise.all([stat(picture), stat(copy)]);
    if (after.size !== before.size) throw new Error(`Copying ${picture} was incomplete.`);
    return true;
  } catch (error) {
    if (await isMissing(picture)) return false;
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

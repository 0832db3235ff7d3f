import { statSync } from 'node:fs';
import { stat } from 'node:fs/promises';
import { join } from 'node:path';
import type { Journal } from '../store/database';
import { namedScreenshots } from '../store/screenshots';
import { listPictures, pictureFinder } from './screenshotFiles';

/** A power cut or a full drive can leave an empty file behind, which counts as a missing picture everywhere. */
export function isWhole(picture: string): boolean {
  return (statSync(picture, { throwIfNoEntry: false })?.size ?? 0) > 0;
}

/** The pictures of a folder that are whole; none when it is missing. */
export async function wholePictures(folder: string): Promise<string[]> {
  const names = await listPictures(folder);
  const sizes = await Promise.all(
    names.map((name) =>
      stat(join(folder, name)).then(
        ({ size }) => size,
        () => 0,
      ),
    ),
  );
  return names.filter((_, place) => sizes[place] !== 0);
}

type NamedPictures = {
  /** The files that are whole, as they are called in the folder. */
  whole: string[];
  /** What the journal calls those that the folder lacks. */
  missing: string[];
};

/** What a folder has of the pictures that a journal names, those in its bin included. */
export async function namedPictures(journal: Journal, folder: string): Promise<NamedPictures> {
  const find = pictureFinder(await wholePictures(folder));
  const pictures: NamedPictures = { whole: [], missing: [] };
  for (const name of namedScreenshots(journal)) {
    const file = find(name);
    if (file === undefined) pictures.missing.push(name);
    else pictures.whole.push(file);
  }
  return pictures;
}

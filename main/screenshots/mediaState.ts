import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { MediaState } from '../../shared/settings/media';
import { sumOf } from '../../shared/stats/average';
import { discardFiles } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { namedScreenshots } from '../store/screenshots';
import { listOtherUsers } from './folderUsers';
import { applicationDataFolder, defaultScreenshotsFolder, screenshotsFolder } from './mediaFolder';
import { listPictures, pictureFinder } from './screenshotFiles';
import { missingPictures, pictureSizes } from './wholePictures';

type FileTotal = { files: number; bytes: number };

export async function mediaState(journal: Journal): Promise<MediaState> {
  const folder = screenshotsFolder();
  const isThere = await isListable(folder);
  const sizes = isThere ? await pictureSizes(folder) : new Map<string, number>();
  const isDefault = folder === defaultScreenshotsFolder();
  return {
    folder,
    isDefault,
    found: isDefault || isThere,
    ...totalOf([...sizes.values()]),
    missing: missingPictures(journal, sizes).length,
    unattached: totalOf([...unattached(journal, sizes).values()]),
    others: isThere ? await listOtherUsers(folder, applicationDataFolder()) : [],
  };
}

/** A folder that can't be read counts as missing: the trader may choose another one. */
function isListable(folder: string): Promise<boolean> {
  return readdir(folder).then(
    () => true,
    () => false,
  );
}

/** Deletes the screenshot files that no trade or day has, not even a deleted one, and answers how much went. */
export async function removeUnattached(journal: Journal): Promise<FileTotal> {
  const folder = screenshotsFolder();
  const sizes = await pictureSizes(folder);
  if ((await listOtherUsers(folder, applicationDataFolder())).length > 0) return totalOf([]);
  // From here on nothing is awaited until the last of them is being deleted: a picture could be attached meanwhile.
  const leftovers = unattached(journal, sizes);
  await discardFiles([...leftovers.keys()].map((name) => join(folder, name)));
  const left = new Set(await listPictures(folder));
  return totalOf([...leftovers].filter(([name]) => !left.has(name)).map(([, size]) => size));
}

/** The sizes of the files that no record names. */
function unattached(journal: Journal, sizes: ReadonlyMap<string, number>): Map<string, number> {
  const attached = new Set(namedScreenshots(journal).map(pictureFinder([...sizes.keys()])));
  return new Map([...sizes].filter(([name]) => !attached.has(name)));
}

function totalOf(sizes: readonly number[]): FileTotal {
  return { files: sizes.length, bytes: sumOf(sizes) };
}

import { existsSync, realpathSync } from 'node:fs';
import { mkdir, rmdir, stat } from 'node:fs/promises';
import { basename, isAbsolute, join, relative, resolve, sep } from 'node:path';
import type { MediaFolderResult } from '../../shared/settings/media';
import { isRecord } from '../../shared/values/checks';
import { discardFiles, settleFiles } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { namedScreenshots } from '../store/screenshots';
import { copyPictures } from './copyPictures';
import { deleteScreenshotFiles } from './deleteScreenshotFiles';
import { leaveFolder } from './folderUsers';
import { applicationDataFolder, defaultScreenshotsFolder, saveMediaFolder, screenshotsFolder } from './mediaFolder';
import { mediaState } from './mediaState';
import { listPictures, pictureFinder } from './screenshotFiles';
import { wholePictures } from './wholePictures';

/** What a screenshots folder of the trader's own choice is called. */
export const MEDIA_FOLDER_NAME = 'Kestrune screenshots';

/** Does something once a safety copy of the journal is whole. */
type AfterBackup = (
  change: () => Promise<MediaFolderResult>,
) => Promise<{ ok: true; value: MediaFolderResult } | { ok: false; message: string }>;

/**
 * Moves the journal's screenshots to another place, or back to the default folder for null. When the folder in use is
 * missing, this makes a new one, also in the same place: the trader may know that the old one won't come back.
 */
export async function moveMediaFolder(
  journal: Journal,
  place: string | null,
  afterBackup: AfterBackup,
): Promise<MediaFolderResult> {
  const to = place === null ? defaultScreenshotsFolder() : mediaFolderIn(place);
  if (to === screenshotsFolder() && existsSync(to)) return refused('Screenshots are already kept there.');
  const data = applicationDataFolder();
  if (place !== null && isInside(to, data) && resolve(place) !== resolve(data)) {
    return refused("Choose a place outside Kestrune's own data folder, or use the default.");
  }
  const done = await afterBackup(async () => {
    try {
      const from = screenshotsFolder();
      const settle = () => saveMediaFolder(place === null ? null : to);
      const { moved, left } = from === to ? await makeAnew(to) : await moveScreenshotFiles(journal, from, to, settle);
      return { ok: true, state: await mediaState(journal), moved, left: { files: left, folder: from } };
    } catch (error) {
      console.error('Moving the screenshots failed', error);
      return refused(describe(error));
    }
  });
  return done.ok ? done.value : refused(`Nothing was moved: the backup first failed. ${done.message}`);
}

/** How many pictures were moved, and how many are left in the old folder since they can't be read. */
type MovedFiles = { moved: number; left: number };

async function makeAnew(folder: string): Promise<MovedFiles> {
  await mkdir(folder, { recursive: true });
  return { moved: 0, left: 0 };
}

function mediaFolderIn(place: string): string {
  return basename(place) === MEDIA_FOLDER_NAME ? place : join(place, MEDIA_FOLDER_NAME);
}

class OverlapError extends Error {}

/**
 * Moves the pictures that the journal names, since others may be someone else's. `settle` makes the new folder the one in
 * use, once all that can be read are copied: when that or a copy fails, the old folder is complete and no copy stays
 * behind.
 */
async function moveScreenshotFiles(
  journal: Journal,
  from: string,
  to: string,
  settle: () => void,
): Promise<MovedFiles> {
  if (overlap(from, to)) throw new OverlapError('The new folder must be outside the current one.');
  await mkdir(to, { recursive: true });
  const present = new Set(await listPictures(to));
  const isThere = existsSync(from);
  const tried = new Set<string>();
  const copies = new Set<string>();
  try {
    // The trader works on meanwhile: another round brings what came since, or got another name.
    for (const seen = new Set<string>(); ; ) {
      const names = namedScreenshots(journal).filter((name) => !seen.has(name));
      if (names.length === 0) break;
      for (const name of names) seen.add(name);
      const files = names.map(pictureFinder(await wholePictures(from))).filter((file) => file !== undefined);
      for (const file of files) tried.add(file);
      const made = await copyPictures(from, to, files);
      // Without its drive, it would look as if all of them were missing.
      if (isThere) await stat(from);
      // The names that they got last must be on the drive as well before the originals go.
      await settleFiles(made.map((name) => join(to, name)));
      for (const name of made) copies.add(name);
    }
    // In one turn with the last look at the names.
    settle();
  } catch (error) {
    await discardFiles([...tried].filter((name) => !present.has(name)).map((name) => join(to, name)));
    throw error;
  }
  const [names, findCopy] = [namedScreenshots(journal), pictureFinder([...copies])];
  const named = new Set(names.map(findCopy));
  const removed = [...copies].filter((name) => !named.has(name));
  await discardFiles(removed.map((name) => join(to, name)));
  await leaveOldFolder(from, [...copies]);
  const uncopied = names.filter((name) => findCopy(name) === undefined);
  return { moved: copies.size - removed.length, left: await countIn(from, uncopied) };
}

/** How many of these pictures are in a folder; all, when the whole folder can't be read. */
async function countIn(folder: string, names: readonly string[]): Promise<number> {
  try {
    const find = pictureFinder(await listPictures(folder));
    return names.filter((name) => find(name) !== undefined).length;
  } catch {
    return names.length;
  }
}

async function leaveOldFolder(folder: string, copied: readonly string[]): Promise<void> {
  await deleteScreenshotFiles(folder, copied);
  leaveFolder(folder, applicationDataFolder());
  // It stays when other files are kept there too.
  await rmdir(folder).catch(() => {});
}

/** One folder can have two paths; copied onto themselves and removed as originals, the files would be gone. */
function overlap(from: string, to: string): boolean {
  if (isInside(to, from) || isInside(from, to)) return true;
  if (!existsSync(from) || !existsSync(to)) return false;
  const [realFrom, realTo] = [realpathSync.native(from), realpathSync.native(to)];
  return isInside(realTo, realFrom) || isInside(realFrom, realTo);
}

/** True for the folder itself and everything below it. */
function isInside(inner: string, outer: string): boolean {
  const way = relative(outer, inner);
  return way !== '..' && !way.startsWith(`..${sep}`) && !isAbsolute(way);
}

function refused(message: string): MediaFolderResult {
  return { ok: false, message };
}

function describe(error: unknown): string {
  if (error instanceof OverlapError) return 'Choose a place outside the current screenshots folder.';
  switch (isRecord(error) ? error.code : undefined) {
    case 'ENOSPC':
      return 'That drive is full. Nothing was moved.';
    case 'EACCES':
    case 'EPERM':
      return 'Windows blocked Kestrune from writing there (often Controlled folder access in Windows Security, e.g. for Documents). Nothing was moved. Choose another place, or allow Kestrune in Windows Security → Ransomware protection.';
    case 'ENOENT':
      return "That place can't be found. Is the drive connected? Nothing was moved.";
    default:
      return 'Something went wrong while moving the screenshots. Nothing was moved.';
  }
}

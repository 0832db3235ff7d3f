import { cpSync, existsSync, realpathSync, statSync } from 'node:fs';
import { mkdir, rmdir } from 'node:fs/promises';
import { basename, isAbsolute, join, relative, resolve, sep } from 'node:path';
import type { MediaFolderResult } from '../../shared/settings/media';
import { isRecord } from '../../shared/values/checks';
import { discardFiles } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { copyPictures } from './copyPictures';
import { applicationDataFolder, defaultScreenshotsFolder, saveMediaFolder, screenshotsFolder } from './mediaFolder';
import { mediaState } from './mediaState';
import { listPictures, screenshotFiles } from './screenshotFiles';

/** What a screenshots folder of the trader's own choice is called. */
export const MEDIA_FOLDER_NAME = 'Kestrune screenshots';

/** Does something once a safety copy of the journal is whole. */
type AfterBackup = (
  change: () => Promise<MediaFolderResult>,
) => Promise<{ ok: true; value: MediaFolderResult } | { ok: false; message: string }>;

/** Moves the screenshots to another place, or back to the default folder for null. */
export async function moveMediaFolder(
  journal: Journal,
  place: string | null,
  afterBackup: AfterBackup,
): Promise<MediaFolderResult> {
  const to = place === null ? defaultScreenshotsFolder() : mediaFolderIn(place);
  if (to === screenshotsFolder()) return refused('Screenshots are already kept there.');
  const data = applicationDataFolder();
  if (place !== null && isInside(to, data) && resolve(place) !== resolve(data)) {
    return refused("Choose a place outside Kestrune's own data folder, or use the default.");
  }
  const done = await afterBackup(async () => {
    try {
      const settle = () => saveMediaFolder(place === null ? null : to);
      const moved = await moveScreenshotFiles(screenshotsFolder(), to, settle);
      return { ok: true, state: mediaState(journal), moved };
    } catch (error) {
      console.error('Moving the screenshots failed', error);
      return refused(describe(error));
    }
  });
  return done.ok ? done.value : refused(`Nothing was moved: the backup first failed. ${done.message}`);
}

function mediaFolderIn(place: string): string {
  return basename(place) === MEDIA_FOLDER_NAME ? place : join(place, MEDIA_FOLDER_NAME);
}

class OverlapError extends Error {}

/**
 * Answers how many files it moved. `settle` makes the new folder the one in use, once all of them are copied: when
 * that or a copy fails, the old folder is complete and no copy stays behind.
 */
async function moveScreenshotFiles(from: string, to: string, settle: () => void): Promise<number> {
  if (overlap(from, to)) throw new OverlapError('The new folder must be outside the current one.');
  await mkdir(to, { recursive: true });
  const listed = await listPictures(from);
  let present = listed;
  try {
    const copied = new Set(await copyPictures(from, to, listed));
    // The trader works on meanwhile: what came since goes along in one turn with the change of folders.
    // Without its drive, the old folder would look as if all of them had been removed.
    if (listed.length > 0) statSync(from);
    present = screenshotFiles(from);
    for (const name of present) {
      if (!copied.has(name)) cpSync(join(from, name), join(to, name), { preserveTimestamps: true, dereference: true });
    }
    settle();
  } catch (error) {
    await discardFiles([...listed, ...present].map((name) => join(to, name)));
    throw error;
  }
  const removed = listed.filter((name) => !present.includes(name));
  await discardFiles([...present.map((name) => join(from, name)), ...removed.map((name) => join(to, name))]);
  // It stays when other files are kept there too.
  await rmdir(from).catch(() => {});
  return present.length;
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

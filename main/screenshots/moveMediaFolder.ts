import { cpSync, existsSync, mkdirSync, realpathSync, rmdirSync, statSync } from 'node:fs';
import { basename, isAbsolute, join, relative, resolve, sep } from 'node:path';
import type { MediaFolderResult } from '../../shared/settings/media';
import { isRecord } from '../../shared/values/checks';
import { removeFile } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { applicationDataFolder, defaultScreenshotsFolder, saveMediaFolder, screenshotsFolder } from './mediaFolder';
import { mediaState } from './mediaState';
import { screenshotFiles } from './screenshotFiles';

/** What a screenshots folder of the trader's own choice is called. */
export const MEDIA_FOLDER_NAME = 'Kestrune screenshots';

type SafetyCopy = () => { ok: true } | { ok: false; message: string };

/** Moves the screenshots to another place, or back to the default folder for null. */
export function moveMediaFolder(journal: Journal, place: string | null, backUp: SafetyCopy): MediaFolderResult {
  const from = screenshotsFolder();
  const to = place === null ? defaultScreenshotsFolder() : mediaFolderIn(place);
  if (to === from) return refused('Screenshots are already kept there.');
  const data = applicationDataFolder();
  if (place !== null && isInside(to, data) && resolve(place) !== resolve(data)) {
    return refused("Choose a place outside Kestrune's own data folder, or use the default.");
  }
  const backup = backUp();
  if (!backup.ok) return refused(`Nothing was moved: the backup first failed. ${backup.message}`);

  try {
    const moved = moveScreenshotFiles(from, to, () => saveMediaFolder(place === null ? null : to));
    return { ok: true, state: mediaState(journal), moved };
  } catch (error) {
    console.error('Moving the screenshots failed', error);
    return refused(describe(error));
  }
}

function mediaFolderIn(place: string): string {
  return basename(place) === MEDIA_FOLDER_NAME ? place : join(place, MEDIA_FOLDER_NAME);
}

class OverlapError extends Error {}

/**
 * Answers how many files it moved. `settle` makes the new folder the one in use, once all of them are copied: when
 * that or a copy fails, the old folder is complete and no copy stays behind.
 */
function moveScreenshotFiles(from: string, to: string, settle: () => void): number {
  if (overlap(from, to)) throw new OverlapError('The new folder must be outside the current one.');
  const names = screenshotFiles(from);
  mkdirSync(to, { recursive: true });
  const copies: string[] = [];
  try {
    for (const name of names) {
      const [original, copy] = [join(from, name), join(to, name)];
      copies.push(copy);
      cpSync(original, copy, { preserveTimestamps: true, dereference: true });
      if (statSync(copy).size !== statSync(original).size) throw new Error(`Copying ${name} was incomplete.`);
    }
    settle();
  } catch (error) {
    removeWherePossible(copies);
    throw error;
  }
  removeWherePossible(names.map((name) => join(from, name)));
  try {
    rmdirSync(from);
  } catch {
    // Missing, or other files are kept there too.
  }
  return names.length;
}

/** A folder that allows no deleting must not hold everything up for each of its files. */
const REMOVE_WITHIN_MS = 2000;

function removeWherePossible(paths: readonly string[]): void {
  const end = Date.now() + REMOVE_WITHIN_MS;
  const failures = paths.flatMap((path) => {
    try {
      removeFile(path, end - Date.now());
      return [];
    } catch (error) {
      return [error];
    }
  });
  if (failures.length > 0) console.warn(`${failures.length} moved screenshots could not be removed`, failures[0]);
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

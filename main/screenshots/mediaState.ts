import { existsSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { MediaState } from '../../shared/settings/media';
import type { Journal } from '../store/database';
import { namedScreenshots } from '../store/screenshots';
import { defaultScreenshotsFolder, screenshotsFolder } from './mediaFolder';
import { deleteScreenshotFiles, pictureFinder, screenshotFiles } from './screenshotFiles';

type FileTotal = { files: number; bytes: number };

export function mediaState(journal: Journal): MediaState {
  const folder = screenshotsFolder();
  const isDefault = folder === defaultScreenshotsFolder();
  return {
    folder,
    isDefault,
    found: isDefault || existsSync(folder),
    ...totalOf(folder, screenshotFiles(folder)),
    unattached: totalOf(folder, unattachedFiles(journal, folder)),
  };
}

/** Deletes the screenshot files that no trade or day has, not even a deleted one, and answers how much went. */
export async function removeUnattached(journal: Journal): Promise<FileTotal> {
  const folder = screenshotsFolder();
  const names = unattachedFiles(journal, folder);
  const before = totalOf(folder, names);
  await deleteScreenshotFiles(folder, names);
  const left = totalOf(folder, unattachedFiles(journal, folder));
  return { files: before.files - left.files, bytes: before.bytes - left.bytes };
}

function unattachedFiles(journal: Journal, folder: string): string[] {
  const files = screenshotFiles(folder);
  const attached = new Set(namedScreenshots(journal).map(pictureFinder(files)));
  return files.filter((name) => !attached.has(name));
}

function totalOf(folder: string, names: readonly string[]): FileTotal {
  const sizes = names.map((name) => statSync(join(folder, name), { throwIfNoEntry: false })?.size ?? 0);
  return { files: names.length, bytes: sizes.reduce((sum, size) => sum + size, 0) };
}

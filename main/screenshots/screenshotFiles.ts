import { type Dirent, readdirSync, statSync } from 'node:fs';
import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { isOneOf, isRecord } from '../../shared/values/checks';
import { exists } from '../platform/exists';

export const SCREENSHOT_EXTENSIONS: readonly string[] = ['.png', '.jpg', '.jpeg', '.webp', '.gif'];

const EXTENSION = `(${SCREENSHOT_EXTENSIONS.map((extension) => `\\${extension}`).join('|')})`;
const UUID = '[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}';
const LEGACY_NAME = new RegExp(`^${UUID}${EXTENSION}$`);
const NAME = new RegExp(`^[A-Za-z0-9-]+(_[A-Za-z0-9-]+)*_ks[0-9a-f]{8}${EXTENSION}$`);

/** True for the names that the journal gives screenshot files; none of them can lead out of their folder. */
export function isScreenshotFileName(name: string): boolean {
  return NAME.test(name) || isLegacyScreenshotFileName(name);
}

/** The first screenshots were named by a random mark alone. */
export function isLegacyScreenshotFileName(name: string): boolean {
  return LEGACY_NAME.test(name);
}

/** What a picture keeps when it is renamed: eight random digits and the extension, with which both kinds of names end. */
export function nameEnding(name: string): string {
  return /.{8}\.[^.]+$/.exec(name)?.[0] ?? name;
}

/** Finds a picture among the files of a folder, also when it was renamed after that name had been noted. */
export function pictureFinder(files: readonly string[]): (name: string) => string | undefined {
  const names = new Set(files);
  const byEnding = new Map(files.map((file) => [nameEnding(file), file]));
  return (name) => (names.has(name) ? name : byEnding.get(nameEnding(name)));
}

export function hasScreenshotExtension(path: string): boolean {
  const lower = path.toLowerCase();
  return SCREENSHOT_EXTENSIONS.some((extension) => lower.endsWith(extension));
}

/** The names of the screenshot files in a folder; none when it is missing or can't be read. */
export function screenshotFiles(folder: string): string[] {
  try {
    return picturesAmong(readdirSync(folder, { withFileTypes: true }));
  } catch {
    return [];
  }
}

/** The same while other work goes on; a folder that is there but can't be read is a failure. */
export async function listPictures(folder: string): Promise<string[]> {
  return picturesAmong(await readdir(folder, { withFileTypes: true }).catch(emptyWhenMissing));
}

export function emptyWhenMissing(error: unknown): [] {
  if (isRecord(error) && isOneOf(error.code, ['ENOENT', 'ENOTDIR'])) return [];
  throw error;
}

function picturesAmong(entries: readonly Dirent[]): string[] {
  return entries.filter((entry) => isScreenshotFileName(entry.name) && isFile(entry)).map(({ name }) => name);
}

/** A link stands for the file behind it. */
function isFile(entry: Dirent): boolean {
  if (!entry.isSymbolicLink()) return entry.isFile();
  try {
    return statSync(join(entry.parentPath, entry.name)).isFile();
  } catch {
    return false;
  }
}

/** Where a picture lies, under whichever name; null when it is missing, or the name is none of a screenshot. */
export async function findPicture(folder: string, name: string): Promise<string | null> {
  if (!isScreenshotFileName(name)) return null;
  if (await exists(join(folder, name))) return join(folder, name);
  const renamed = pictureFinder(await listPictures(folder))(name);
  return renamed === undefined ? null : join(folder, renamed);
}

/** The name that a screenshot leaves the journal under: without the mark that keeps names apart. */
export function exportedScreenshotName(fileName: string): string {
  return fileName.replace(/_ks[0-9a-f]{8}(?=\.[^.]+$)/i, '');
}

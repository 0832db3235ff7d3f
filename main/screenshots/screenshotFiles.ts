import { type Dirent, existsSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { discardFiles } from '../platform/fileSteps';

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

export function hasScreenshotExtension(path: string): boolean {
  const lower = path.toLowerCase();
  return SCREENSHOT_EXTENSIONS.some((extension) => lower.endsWith(extension));
}

/** The names of the screenshot files in a folder; none when it is missing. */
export function screenshotFiles(folder: string): string[] {
  if (!existsSync(folder)) return [];
  return readdirSync(folder, { withFileTypes: true })
    .filter((entry) => isScreenshotFileName(entry.name) && isFile(entry))
    .map(({ name }) => name);
}

/** A link stands for the file behind it. */
function isFile(entry: Dirent): boolean {
  if (!entry.isSymbolicLink()) return entry.isFile();
  return statSync(join(entry.parentPath, entry.name), { throwIfNoEntry: false })?.isFile() === true;
}

/**
 * Deletes screenshot files that nothing names any more. What named them is gone already, so that one which can't be
 * deleted is no failure: it counts as unattached from then on.
 */
export async function deleteScreenshotFiles(folder: string, names: readonly string[]): Promise<void> {
  await discardFiles(names.filter(isScreenshotFileName).map((name) => join(folder, name)));
}

/** The name that a screenshot leaves the journal under: without the mark that keeps names apart. */
export function exportedScreenshotName(fileName: string): string {
  return fileName.replace(/_ks[0-9a-f]{8}(?=\.[^.]+$)/i, '');
}

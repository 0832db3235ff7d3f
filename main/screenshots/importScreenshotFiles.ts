import { readFile, stat } from 'node:fs/promises';
import { basename, extname } from 'node:path';
import type { Journal } from '../store/database';
import type { ScreenshotParent } from '../store/screenshots';
import { keepScreenshot } from './keepScreenshot';
import { screenshotsFolder } from './mediaFolder';
import { hasScreenshotExtension } from './screenshotFiles';

const MAX_SCREENSHOT_BYTES = 25 * 1024 * 1024;

/**
 * Copies pictures that the trader chose and answers what was wrong with those left out. The owner is asked for when a
 * picture is there to be kept: a day's empty record may be gone again by then.
 */
export async function importScreenshotFiles(
  journal: Journal,
  paths: readonly string[],
  owner: () => ScreenshotParent,
): Promise<string[]> {
  const problems: string[] = [];
  for (const path of paths) {
    const name = basename(path);
    const file = await stat(path).catch(() => null);
    if (!hasScreenshotExtension(path)) {
      problems.push(`${name}: not an image type Kestrune can show (PNG, JPG, WebP, or GIF).`);
    } else if (!file?.isFile()) {
      problems.push(`${name}: file not found.`);
    } else if (file.size > MAX_SCREENSHOT_BYTES) {
      problems.push(`${name}: larger than 25 MB.`);
    } else {
      const bytes = await readFile(path);
      keepScreenshot(journal, screenshotsFolder(), bytes, {
        parent: owner(),
        moment: 'shot',
        extension: extname(path),
        capturedAt: file.mtime.toISOString(),
      });
    }
  }
  return problems;
}

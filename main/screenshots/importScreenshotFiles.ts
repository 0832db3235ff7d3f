import { readFile, stat } from 'node:fs/promises';
import { basename, extname } from 'node:path';
import { keepingProblem } from '../../shared/settings/media';
import type { Journal } from '../store/database';
import type { ScreenshotParent } from '../store/screenshots';
import { keepScreenshot } from './keepScreenshot';
import { hasScreenshotExtension } from './screenshotFiles';

const MAX_SCREENSHOT_BYTES = 25 * 1024 * 1024;

/**
 * Copies pictures that the trader chose and answers what was wrong with those left out; a failure says so there too, since
 * the others, added once more, would be there twice. The owner is asked for when a picture is there to be kept: a day's
 * empty record may be gone again by then.
 */
export async function importScreenshotFiles(
  journal: Journal,
  paths: readonly string[],
  owner: () => ScreenshotParent,
): Promise<string[]> {
  const problems: string[] = [];
  for (const [index, path] of paths.entries()) {
    const name = basename(path);
    const file = await stat(path).catch(() => null);
    if (!hasScreenshotExtension(path)) {
      problems.push(`${name}: not an image type Kestrune can show (PNG, JPG, WebP, or GIF).`);
    } else if (!file?.isFile()) {
      problems.push(`${name}: file not found.`);
    } else if (file.size > MAX_SCREENSHOT_BYTES) {
      problems.push(`${name}: larger than 25 MB.`);
    } else {
      try {
        await keepScreenshot(journal, await readFile(path), {
          parent: owner(),
          moment: 'shot',
          extension: extname(path),
          capturedAt: file.mtime.toISOString(),
        });
      } catch (error) {
        console.error('Adding a screenshot failed', path, error);
        const lasting = keepingProblem(error);
        if (lasting !== null) {
          const left = paths.slice(index).map((other) => basename(other));
          return [...problems, `${lasting} Not added: ${left.join(', ')}.`];
        }
        problems.push(`${name}: couldn't be added.`);
      }
    }
  }
  return problems;
}

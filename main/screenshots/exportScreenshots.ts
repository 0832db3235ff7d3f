/*
 * Finds the file of each screenshot that the trades name and copies it under its export name, one
 * after another.
 */
import { existsSync } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { join, parse } from 'node:path';
import type { Journal } from '../store/database';
import { screenshotsByTrade } from '../store/screenshots';
import { pictureCopier } from './copyPictures';
import { screenshotsFolder } from './mediaFolder';
import { exportedScreenshotName, listPictures, pictureFinder } from './screenshotFiles';

/** Copies the trades' screenshots into a folder of the trader's choice, and answers how many and how many are missing. */
export async function exportScreenshots(
  journal: Journal,
  tradeIds: readonly number[],
  target: string,
): Promise<{ count: number; missing: number }> {
  await mkdir(target, { recursive: true });
  const folder = screenshotsFolder();
  const find = pictureFinder(await listPictures(folder));
  // Shared by all pictures, so that the time spent waiting for held ones is limited for the whole
  // export.
  const copy = pictureCopier();
  const done = { count: 0, missing: 0 };
  for (const fileName of [...screenshotsByTrade(journal, tradeIds).values()].flat()) {
    const picture = find(fileName);
    // A picture that can't be read counts as missing too, while a failed write ends the export.
    const isThere =
      picture !== undefined && (await copy(join(folder, picture), freePath(target, exportedScreenshotName(fileName))));
    done[isThere ? 'count' : 'missing'] += 1;
  }
  return done;
}

/**
 * Never picks a taken name: with a.png and a (2).png there, a.png becomes a (3).png. Each copy
 * must be finished before the next call.
 */
function freePath(folder: string, fileName: string): string {
  const { name, ext } = parse(fileName);
  let path = join(folder, fileName);
  for (let number = 2; existsSync(path); number += 1) path = join(folder, `${name} (${number})${ext}`);
  return path;
}

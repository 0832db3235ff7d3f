import { existsSync } from 'node:fs';
import { copyFile, mkdir } from 'node:fs/promises';
import { join, parse } from 'node:path';
import type { Journal } from '../store/database';
import { screenshotsByTrade } from '../store/screenshots';
import { screenshotsFolder } from './mediaFolder';
import { exportedScreenshotName, findPicture } from './screenshotFiles';

/** Copies the trades' screenshots into a folder of the trader's choice and answers how many there were. */
export async function exportScreenshots(
  journal: Journal,
  tradeIds: readonly number[],
  target: string,
): Promise<number> {
  await mkdir(target, { recursive: true });
  let copied = 0;
  for (const fileName of [...screenshotsByTrade(journal, tradeIds).values()].flat()) {
    const source = findPicture(screenshotsFolder(), fileName);
    if (source === null) continue;
    await copyFile(source, freePath(target, exportedScreenshotName(fileName)));
    copied += 1;
  }
  return copied;
}

function freePath(folder: string, fileName: string): string {
  const { name, ext } = parse(fileName);
  let path = join(folder, fileName);
  for (let number = 2; existsSync(path); number += 1) path = join(folder, `${name} (${number})${ext}`);
  return path;
}

import { createHash } from 'node:crypto';
import { existsSync, writeFileSync } from 'node:fs';
import { readdir } from 'node:fs/promises';
import { hostname } from 'node:os';
import { join } from 'node:path';
import { discardFile } from '../platform/fileSteps';
import { fileNamePart } from '../store/screenshotNames';
import { emptyWhenMissing } from './screenshotFiles';

/**
 * On a network drive or in a synced folder, several journals can keep their screenshots in one folder. Each leaves a file
 * there, so that none takes the others' pictures for leftovers. It is named after the PC and the data folder, since a
 * journal copied to another PC is still called the same.
 */
const MARK = /^Kestrune on .+ [0-9a-f]{8}\.txt$/;

function ownMark(dataFolder: string): string {
  const place = createHash('sha256').update(`${hostname()}|${dataFolder}`).digest('hex');
  return `Kestrune on ${fileNamePart(hostname())} ${place.slice(0, 8)}.txt`;
}

export function enterFolder(folder: string, dataFolder: string): void {
  const mark = join(folder, ownMark(dataFolder));
  if (existsSync(mark)) return;
  try {
    writeFileSync(mark, `A journal keeps its screenshots here: ${dataFolder} on ${hostname()}.\r\n`);
  } catch (error) {
    console.error('Marking the screenshots folder as used failed', error);
  }
}

export function leaveFolder(folder: string, dataFolder: string): void {
  discardFile(join(folder, ownMark(dataFolder)));
}

/** The marks that other journals left in a folder. */
export async function listOtherUsers(folder: string, dataFolder: string): Promise<string[]> {
  const names = await readdir(folder).catch(emptyWhenMissing);
  return names.filter((name) => MARK.test(name) && name !== ownMark(dataFolder));
}

import { readFile, stat } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { keepScreenshot } from '../../screenshots/keepScreenshot';
import type { Journal } from '../../store/database';
import { tradeExists } from '../../store/screenshots';
import { isNotFound } from '../files/readTextFile';
import { folderShotCaption, parseFolderShotName } from './folderShot';

/** Tells whether a trade got the file of that name before; it did when the screenshot was deleted since. */
export function folderFileFinder(journal: Journal): (tradeId: number, fileName: string) => boolean {
  const find = journal.prepare('SELECT 1 FROM screenshots WHERE trade_id = ? AND source_name = ?');
  return (tradeId, fileName) => find.get(tradeId, fileName) !== undefined;
}

/**
 * Gives the trades a copy of a picture from a folder of another program, and answers which of them got it: none that
 * has it by now, and none when the file is gone or another journal has taken the place of theirs.
 */
export async function attachFolderFile(
  journal: Journal,
  folder: string,
  fileName: string,
  tradeIds: readonly number[],
  isSameJournal: () => boolean,
): Promise<number[]> {
  const path = join(folder, fileName);
  let bytes: Buffer;
  let capturedAt: string;
  try {
    capturedAt = (await stat(path)).mtime.toISOString();
    bytes = await readFile(path);
  } catch (error) {
    if (isNotFound(error)) return [];
    throw error;
  }
  const shot = parseFolderShotName(fileName);
  const has = folderFileFinder(journal);
  const attached: number[] = [];
  for (const tradeId of tradeIds) {
    if (!isSameJournal() || !tradeExists(journal, tradeId) || has(tradeId, fileName)) continue;
    await keepScreenshot(journal, bytes, {
      parent: { tradeId },
      moment: shot ? `${shot.event}${shot.fill ?? ''}` : 'shot',
      extension: extname(fileName),
      number: shot?.screen,
      capturedAt,
      caption: shot && folderShotCaption(shot),
      sourceName: fileName,
    });
    attached.push(tradeId);
  }
  return attached;
}

import { renameSync } from 'node:fs';
import { extname, join } from 'node:path';
import { moveFile } from '../platform/fileSteps';
import { pause } from '../platform/pause';
import type { Journal } from '../store/database';
import { newScreenshotFileName } from '../store/screenshotNames';
import { inTransaction } from '../store/transaction';
import { screenshotsFolder } from './mediaFolder';
import { isLegacyScreenshotFileName, nameEnding, pictureFinder, screenshotFiles } from './screenshotFiles';

type LegacyRow = {
  id: number;
  tradeId: number | null;
  sessionId: number | null;
  fileName: string;
  caption: string;
  position: number;
};

/** So many at a time hold up the window for a moment that nobody notices. */
const BATCH = 20;
const REST_MS = 20;

/**
 * Gives screenshots that are stored under a mere mark a name that the trader can read, beside the running window.
 * Between two batches files and records agree, so that a backup may come at any time. Answers how many it renamed.
 */
export async function renameLegacyScreenshots(journal: Journal, isStopped = () => false): Promise<number> {
  let renamed = 0;
  for (let last = 0; ; ) {
    await pause(REST_MS);
    const rows = isStopped() ? [] : legacyRows(journal, last);
    const end = rows.at(-1);
    if (end === undefined) return renamed;
    renamed += renameBatch(journal, rows);
    last = end.id;
  }
}

function legacyRows(journal: Journal, after: number): LegacyRow[] {
  return journal
    .prepare<[number, number], LegacyRow>(
      `SELECT id, trade_id AS tradeId, session_id AS sessionId, file_name AS fileName, caption, position
       FROM screenshots
       WHERE id > ? AND file_name GLOB '????????-????-????-????-????????????.*' ORDER BY id LIMIT ?`,
    )
    .all(after, BATCH);
}

/**
 * Each file comes first, then its record. Should the program end in between, the mark in the new name tells whose it is,
 * and the next start records it.
 */
function renameBatch(journal: Journal, rows: readonly LegacyRow[]): number {
  const folder = screenshotsFolder();
  const find = pictureFinder(screenshotFiles(folder));
  const undo: (() => void)[] = [];
  const rename = (from: string, to: string): boolean => {
    const [before, after] = [join(folder, from), join(folder, to)];
    try {
      renameSync(before, after);
    } catch {
      // Open in another program, perhaps: the old name serves, and the next start tries again.
      return false;
    }
    undo.push(() => moveFile(after, before));
    return true;
  };
  try {
    return inTransaction(journal, () => {
      const store = journal.prepare('UPDATE screenshots SET file_name = ? WHERE id = ?');
      return rows.filter((row) => {
        const file = find(row.fileName);
        if (file === undefined) return false;
        const isOld = isLegacyScreenshotFileName(file);
        const fileName = isOld ? newName(journal, row) : file;
        if (isOld && !rename(file, fileName)) return false;
        store.run(fileName, row.id);
        return true;
      }).length;
    });
  } catch (error) {
    for (const step of undo) step();
    throw error;
  }
}

function newName(journal: Journal, { tradeId, sessionId, fileName, caption, position }: LegacyRow): string {
  const parent = tradeId === null ? { sessionId: sessionId ?? 0 } : { tradeId };
  return newScreenshotFileName(journal, parent, {
    moment: screenshotMoment(caption),
    extension: extname(fileName),
    number: position,
    mark: nameEnding(fileName).slice(0, 8),
  });
}

/** The moment that a caption begins with: "Fill 2 · Screen 1" shows "fill2". */
function screenshotMoment(caption: string): string {
  const moment = /^(?:entry|exit|scale|fill \d+)\b/i.exec(caption.trim());
  return moment ? moment[0].toLowerCase().replace(' ', '') : 'shot';
}

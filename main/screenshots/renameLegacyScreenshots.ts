import { existsSync, renameSync } from 'node:fs';
import { extname, join } from 'node:path';
import { moveFile } from '../platform/fileSteps';
import type { Journal } from '../store/database';
import { newScreenshotFileName } from '../store/screenshotNames';
import { screenshotsFolder } from './mediaFolder';
import { isLegacyScreenshotFileName } from './screenshotFiles';

type LegacyRow = {
  id: number;
  tradeId: number | null;
  sessionId: number | null;
  fileName: string;
  caption: string;
  position: number;
};

/** Gives screenshots that are stored under a mere mark a name that the trader can read. Answers how many. */
export function renameLegacyScreenshots(journal: Journal): number {
  const folder = screenshotsFolder();
  const store = journal.prepare('UPDATE screenshots SET file_name = ? WHERE id = ?');
  const rows = journal
    .prepare<[], LegacyRow>(
      `SELECT id, trade_id AS tradeId, session_id AS sessionId, file_name AS fileName, caption, position
       FROM screenshots WHERE file_name GLOB '????????-????-????-????-????????????.*'`,
    )
    .all()
    .filter(({ fileName }) => isLegacyScreenshotFileName(fileName) && existsSync(join(folder, fileName)));
  return rows.filter((row) => {
    const fileName = newName(journal, row);
    const [before, after] = [join(folder, row.fileName), join(folder, fileName)];
    try {
      renameSync(before, after);
    } catch {
      // Open in another program, perhaps: the old name serves, and the next start tries again.
      return false;
    }
    try {
      store.run(fileName, row.id);
    } catch (error) {
      moveFile(after, before);
      throw error;
    }
    return true;
  }).length;
}

function newName(journal: Journal, { tradeId, sessionId, fileName, caption, position }: LegacyRow): string {
  const parent = tradeId === null ? { sessionId: sessionId ?? 0 } : { tradeId };
  return newScreenshotFileName(journal, parent, {
    moment: screenshotMoment(caption),
    extension: extname(fileName),
    number: position,
  });
}

/** The moment that a caption begins with: "Fill 2 · Screen 1" shows "fill2". */
function screenshotMoment(caption: string): string {
  const moment = /^(?:entry|exit|scale|fill \d+)\b/i.exec(caption.trim());
  return moment ? moment[0].toLowerCase().replace(' ', '') : 'shot';
}

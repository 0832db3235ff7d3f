/*
 * Refreshes an existing backup folder with synchronous steps only. The database is copied under a
 * temporary name, then come the pictures the folder lacks, and only after that do the database and
 * the manifest take their places, in this order. A damaged journal gets a plain file copy instead;
 * other errors reach the caller.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { discardFile, moveFile, settleFile } from '../../platform/fileSteps';
import { copyPictureNow } from '../../screenshots/copyPictures';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { pictureFinder, screenshotFiles } from '../../screenshots/screenshotFiles';
import { isWhole } from '../../screenshots/wholePictures';
import { copyDatabase } from '../../store/copyDatabase';
import type { Journal } from '../../store/database';
import { isDamaged } from '../../store/isDamaged';
import { namedScreenshots } from '../../store/screenshots';
import { DATABASE, SCREENSHOTS, type StoredBackup } from './backupFolder';
import { MANIFEST } from './backupManifest';
import { copyDatabaseFiles } from './copyDatabaseFiles';

/**
 * Brings a safety copy up to the journal of this moment, in a single turn: what replaces the journal right after it
 * takes nothing that was written in between.
 */
export function catchUp(journal: Journal, { folder, name: _, ...manifest }: StoredBackup): void {
  const [database, next] = [join(folder, DATABASE), join(folder, `${DATABASE}.next`)];
  try {
    const trades = copyDatabase(BetterSqlite3, journal.name, next);
    const missingScreenshots = copyNewPictures(journal, join(folder, SCREENSHOTS));
    // Until this move the old database and manifest stand untouched, so an earlier failure other
    // than damage leaves them matching.
    moveFile(next, database);
    // The move freed the temporary name for the manifest. Later keys override the spread ones:
    // createdAt stays, while the old size no longer fits.
    writeFileSync(next, JSON.stringify({ ...manifest, trades, sizeBytes: null, missingScreenshots }, null, 2));
    settleFile(next);
    moveFile(next, join(folder, MANIFEST));
  } catch (error) {
    if (!isDamaged(error)) throw error;
    // The manifest keeps its earlier trade count here, as a damaged journal yields no new one.
    copyDatabaseFiles(journal.name, database);
  } finally {
    discardFile(next);
  }
}

/** Answers which of the journal's pictures neither folder can give. */
function copyNewPictures(journal: Journal, to: string): string[] {
  const from = screenshotsFolder();
  const find = pictureFinder(screenshotFiles(from));
  const findCopy = pictureFinder(screenshotFiles(to));
  const lacking = namedScreenshots(journal).filter((name) => findCopy(name) === undefined);
  // True keeps a name as missing: of two lacking pictures, one copied and one not whole, only the
  // second is returned.
  return lacking.filter((name) => {
    const picture = find(name);
    if (picture === undefined || !isWhole(join(from, picture))) return true;
    mkdirSync(to, { recursive: true });
    return !copyPictureNow(join(from, picture), join(to, picture));
  });
}

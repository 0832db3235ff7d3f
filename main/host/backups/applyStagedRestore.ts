import { existsSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { discardFile, discardFolders } from '../../platform/fileSteps';
import { deleteScreenshotFiles } from '../../screenshots/deleteScreenshotFiles';
import { otherUsers } from '../../screenshots/folderUsers';
import { pictureFinder } from '../../screenshots/screenshotFiles';
import { namedScreenshots } from '../../store/screenshots';
import { DATABASE } from './backupFolder';
import { inBackupTurn } from './backupTurn';
import { replaceJournal } from './replaceJournal';

const READY = 'ready';

export function journalPaths(dataFolder: string) {
  return {
    database: join(dataFolder, 'kestrune.db'),
    staging: join(dataFolder, 'restore-staging'),
  };
}

/** Marks a staged backup as complete: it takes the journal's place next, or at the next start. */
export function markStaged(dataFolder: string, name: string): void {
  writeFileSync(join(journalPaths(dataFolder).staging, READY), name);
}

/**
 * Puts a staged backup in the place of the journal, which must be closed, and answers the backup's name; null when
 * nothing was staged. When the journal can't be replaced, the staged backup is thrown away: carried out later, it would
 * take what the trader has written since.
 */
export function applyStagedRestore(dataFolder: string, screenshotsFolder: string): string | null {
  const { database, staging } = journalPaths(dataFolder);
  try {
    const marker = join(staging, READY);
    if (!existsSync(marker)) return null;
    const name = readFileSync(marker, 'utf8');
    // Without it only the clean-up was left to do: the staged database is moved, not copied.
    if (existsSync(join(staging, DATABASE))) {
      const taken = putInPlace(staging, database);
      if (!isShared(screenshotsFolder, dataFolder)) void deleteScreenshotFiles(screenshotsFolder, taken);
    }
    return name;
  } finally {
    dropStaged(staging);
  }
}

/** Without its marker it is never applied. Nobody waits for the rest. */
function dropStaged(staging: string): void {
  discardFile(join(staging, READY));
  void inBackupTurn(() => discardFolders([staging]));
}

/**
 * Answers which screenshots only the replaced journal names: they are in its safety copy. Those of the restored one are in
 * their folder already, and whatever else is there is someone else's.
 */
function putInPlace(staging: string, database: string): string[] {
  const next = join(staging, DATABASE);
  const find = pictureFinder(namesIn(next));
  const before = namesBefore(database);
  replaceJournal(database, next);
  return before.filter((name) => find(name) === undefined);
}

/** Another journal that began as a copy of this one names the same pictures. */
function isShared(screenshotsFolder: string, dataFolder: string): boolean {
  try {
    return otherUsers(screenshotsFolder, dataFolder).length > 0;
  } catch {
    // The restore is done, whatever became of the drive meanwhile.
    return true;
  }
}

/** None when the journal is damaged or missing, and so can't tell. */
function namesBefore(database: string): string[] {
  try {
    return namesIn(database);
  } catch (error) {
    console.error('Reading the replaced journal failed', error);
    return [];
  }
}

function namesIn(file: string): string[] {
  const database = new BetterSqlite3(file, { fileMustExist: true });
  try {
    return namedScreenshots(database);
  } finally {
    database.close();
  }
}

/** Between staging a backup and putting it in place lies a moment; a journal changed after that holds later work. */
const MOMENT_MS = 10_000;

/** Drops what an earlier run staged and could neither put in place nor remove, once the trader has gone on since. */
export function dropOvertakenRestore(dataFolder: string): void {
  const { database, staging } = journalPaths(dataFolder);
  const staged = statSync(join(staging, READY), { throwIfNoEntry: false })?.mtimeMs ?? Number.POSITIVE_INFINITY;
  const isOvertaken = [database, `${database}-wal`].some((file) => {
    const changed = statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;
    return changed > staged + MOMENT_MS;
  });
  if (isOvertaken) dropStaged(staging);
}

import { existsSync, mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { discardFile, discardFolders } from '../../platform/fileSteps';
import { pictureFinder, screenshotFiles } from '../../screenshots/screenshotFiles';
import { namedScreenshots } from '../../store/screenshots';
import { DATABASE, SCREENSHOTS } from './backupFolder';
import { inBackupTurn } from './backupTurn';
import { copyScreenshots } from './journalFiles';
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
    if (existsSync(join(staging, DATABASE))) putInPlace(staging, database, screenshotsFolder);
    return name;
  } finally {
    dropStaged(staging);
  }
}

/** Without its marker it is never applied. The rest may be a thousand pictures, for which nobody waits. */
function dropStaged(staging: string): void {
  discardFile(join(staging, READY));
  void inBackupTurn(() => discardFolders([staging]));
}

function putInPlace(staging: string, database: string, screenshotsFolder: string): void {
  const next = join(staging, DATABASE);
  const named = namesIn(next);
  mkdirSync(screenshotsFolder, { recursive: true });
  const restored = copyScreenshots(join(staging, SCREENSHOTS), screenshotsFolder);
  replaceJournal(database, next);
  // A backup may lack pictures that its journal names; the ones still here are then the last copies.
  const files = screenshotFiles(screenshotsFolder);
  const kept = new Set([...restored, ...named.map(pictureFinder(files))]);
  for (const file of files) {
    if (!kept.has(file)) discardFile(join(screenshotsFolder, file));
  }
}

function namesIn(file: string): string[] {
  const database = new BetterSqlite3(file);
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

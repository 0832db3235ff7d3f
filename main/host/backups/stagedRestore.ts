import { cpSync, existsSync, mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { isRecord } from '../../../shared/values/checks';
import { discardFile, moveFile, removeFile } from '../../platform/fileSteps';
import { screenshotFiles } from '../../screenshots/screenshotFiles';
import { openDatabase, SCHEMA_VERSION } from '../../store/database';
import { DATABASE, readBackups, SCREENSHOTS } from './backupFolder';
import { copyDatabaseFiles } from './databaseFiles';

/** A restore that is refused; the trader reads the message. */
export class BackupError extends Error {}

export function journalPaths(dataFolder: string) {
  return {
    database: join(dataFolder, 'kestrune.db'),
    screenshots: join(dataFolder, 'screenshots'),
    staging: join(dataFolder, 'restore-staging'),
  };
}

/**
 * Copies a backup beside the journal, ready to take its place. The marker is written last: without it the copy counts
 * as incomplete and is never applied.
 */
export function stageRestore(backupFolder: string, name: string, dataFolder: string): void {
  const backup = readBackups(backupFolder).find((candidate) => candidate.name === name);
  if (backup === undefined) throw new BackupError('That backup no longer exists.');
  if (backup.schemaVersion > SCHEMA_VERSION) {
    throw new BackupError('This backup was made by a newer version of Kestrune. Update Kestrune first.');
  }
  const { staging } = journalPaths(dataFolder);
  removeFile(staging);
  mkdirSync(staging, { recursive: true });
  try {
    const database = join(staging, DATABASE);
    copyDatabaseFiles(join(backup.folder, DATABASE), database);
    if (!isSound(database, backup.schemaVersion)) {
      throw new BackupError('That backup is damaged and can’t be restored.');
    }
    const screenshots = join(backup.folder, SCREENSHOTS);
    if (existsSync(screenshots)) {
      cpSync(screenshots, join(staging, SCREENSHOTS), { recursive: true, preserveTimestamps: true });
    }
    writeFileSync(join(staging, 'ready'), name);
  } catch (error) {
    discardFile(staging);
    throw error;
  }
}

/** Another program may hold the journal's file; it gets so long to let go. */
const REPLACE_WITHIN_MS = 5000;

/**
 * Puts a staged backup in the place of the journal, which must be closed, and answers the backup's name; null when
 * nothing was staged. When the journal can't be replaced, the staged backup is thrown away: carried out later, it would
 * take what the trader has written since.
 */
export function applyStagedRestore(dataFolder: string, screenshotsFolder: string): string | null {
  const { database, staging } = journalPaths(dataFolder);
  try {
    const marker = join(staging, 'ready');
    if (!existsSync(marker) || isOvertaken(marker, database)) return null;
    const name = readFileSync(marker, 'utf8');
    replaceJournal(database, staging, screenshotsFolder);
    return name;
  } finally {
    discardFile(staging);
  }
}

function replaceJournal(database: string, staging: string, screenshotsFolder: string): void {
  const stagedDatabase = join(staging, DATABASE);
  const stagedScreenshots = join(staging, SCREENSHOTS);
  // Without it only the clean-up was left to do: the staged database is moved, not copied.
  if (!existsSync(stagedDatabase)) return;

  // A backup may lack pictures that its journal names; the ones still here are then the last copies.
  const restored = screenshotFiles(stagedScreenshots);
  const kept = new Set([...restored, ...namedScreenshots(stagedDatabase)]);
  mkdirSync(screenshotsFolder, { recursive: true });
  for (const file of restored) {
    cpSync(join(stagedScreenshots, file), join(screenshotsFolder, file), { preserveTimestamps: true });
  }
  takePlace(stagedDatabase, database);
  for (const file of screenshotFiles(screenshotsFolder)) {
    if (!kept.has(file)) discardFile(join(screenshotsFolder, file));
  }
}

/** The old journal goes last, and comes back when the new one can't take its place. */
function takePlace(next: string, database: string): void {
  const old = `${database}.replaced`;
  if (existsSync(database)) moveFile(database, old, REPLACE_WITHIN_MS);
  try {
    for (const companion of ['-wal', '-shm']) removeFile(database + companion);
    moveFile(next, database);
  } catch (error) {
    if (existsSync(old)) moveFile(old, database);
    throw error;
  }
  discardFile(old);
}

/** Between staging a backup and putting it in place lies a moment; a journal changed after that holds later work. */
const MOMENT_MS = 10_000;

function isOvertaken(marker: string, database: string): boolean {
  const staged = statSync(marker).mtimeMs;
  return [database, `${database}-wal`].some((file) => {
    const changed = statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;
    return changed > staged + MOMENT_MS;
  });
}

/** Brings an old backup up to date as well: once the journal has been replaced, it would be too late to fail on that. */
function isSound(file: string, schemaVersion: number): boolean {
  try {
    const database = new BetterSqlite3(file);
    try {
      // An emptied file would pass for a new journal.
      if (Number(database.pragma('user_version', { simple: true })) < schemaVersion) return false;
      if (database.pragma('quick_check', { simple: true }) !== 'ok') return false;
    } finally {
      database.close();
    }
    openDatabase(file).close();
    return true;
  } catch (error) {
    if (isRecord(error) && error.code === 'SQLITE_FULL') throw error;
    return false;
  }
}

function namedScreenshots(file: string): string[] {
  const database = new BetterSqlite3(file);
  try {
    return database.prepare<[], string>('SELECT file_name FROM screenshots').pluck().all();
  } finally {
    database.close();
  }
}

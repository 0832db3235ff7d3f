import { cpSync, existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { isRecord } from '../../../shared/values/checks';
import { screenshotFiles } from '../../sierra/screenshots/screenshotFiles';
import { openDatabase, SCHEMA_VERSION } from '../../store/database';
import { listBackups } from './backupFolder';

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
  const backup = listBackups(backupFolder).find((candidate) => candidate.name === name);
  if (backup === undefined) throw new BackupError('That backup no longer exists.');
  if (backup.schemaVersion > SCHEMA_VERSION) {
    throw new BackupError('This backup was made by a newer version of Kestrune. Update Kestrune first.');
  }
  const source = join(backupFolder, name);
  const { staging } = journalPaths(dataFolder);
  rmSync(staging, { recursive: true, force: true });
  mkdirSync(staging, { recursive: true });
  try {
    const database = join(staging, 'kestrune.db');
    cpSync(join(source, 'kestrune.db'), database);
    if (!isSound(database, backup.schemaVersion)) {
      throw new BackupError('That backup is damaged and can’t be restored.');
    }
    const screenshots = join(source, 'screenshots');
    if (existsSync(screenshots)) {
      cpSync(screenshots, join(staging, 'screenshots'), { recursive: true, preserveTimestamps: true });
    }
    writeFileSync(join(staging, 'ready'), name);
  } catch (error) {
    rmSync(staging, { recursive: true, force: true });
    throw error;
  }
}

/** True while a staged backup waits to take the journal's place. */
export function isRestoreStaged(dataFolder: string): boolean {
  const { staging } = journalPaths(dataFolder);
  return existsSync(join(staging, 'ready')) && existsSync(join(staging, 'kestrune.db'));
}

/**
 * Puts a staged backup in the place of the journal, which must be closed, and answers the backup's name; null when
 * nothing was staged. What a failure leaves undone is done by the next call.
 */
export function applyStagedRestore(dataFolder: string, screenshotsFolder: string): string | null {
  const { database, staging } = journalPaths(dataFolder);
  const marker = join(staging, 'ready');
  if (!existsSync(marker)) {
    rmSync(staging, { recursive: true, force: true });
    return null;
  }
  const name = readFileSync(marker, 'utf8');
  const stagedDatabase = join(staging, 'kestrune.db');
  const stagedScreenshots = join(staging, 'screenshots');

  mkdirSync(screenshotsFolder, { recursive: true });
  const restored = new Set(screenshotFiles(stagedScreenshots));
  for (const file of restored) {
    cpSync(join(stagedScreenshots, file), join(screenshotsFolder, file), { preserveTimestamps: true });
  }
  // The staged database is moved, not copied: once it is in place, what the trader writes from then on must not be
  // replaced again, even when the steps after this one fail.
  if (existsSync(stagedDatabase)) {
    // A backup may lack pictures that its journal names; the ones still here are then the last copies.
    const kept = new Set([...restored, ...namedScreenshots(stagedDatabase)]);
    for (const companion of ['-wal', '-shm']) rmSync(database + companion, { force: true });
    renameSync(stagedDatabase, database);
    for (const file of screenshotFiles(screenshotsFolder)) {
      if (!kept.has(file)) rmSync(join(screenshotsFolder, file), { force: true });
    }
  }
  rmSync(staging, { recursive: true, force: true });
  return name;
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

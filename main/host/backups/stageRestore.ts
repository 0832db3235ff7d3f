import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { discardFile, removeFile } from '../../platform/fileSteps';
import { type Journal, openDatabase, SCHEMA_VERSION } from '../../store/database';
import { isDriveFull } from '../../store/isDriveFull';
import { setLastRestore } from '../../store/settings';
import { journalPaths, READY } from './applyStagedRestore';
import { DATABASE, readBackups, SCREENSHOTS } from './backupFolder';
import { readManifest } from './backupManifest';
import { copyDatabaseFiles, copyScreenshots } from './journalFiles';
import { backupRoot, type JournalPlace } from './ownBackups';
import { keepOwnSettings } from './ownSettings';

const GONE = 'That backup no longer exists.';

/** A restore that is refused; the trader reads the message. */
export class BackupError extends Error {}

/**
 * Copies a backup beside the journal, ready to take its place. The marker is written last: without it the copy counts
 * as incomplete and is never applied.
 */
export function stageRestore(place: JournalPlace, name: string): void {
  const backup = readBackups(backupRoot(place)).find((candidate) => candidate.name === name);
  if (backup === undefined) throw new BackupError(GONE);
  if (backup.schemaVersion > SCHEMA_VERSION) {
    throw new BackupError('This backup was made by a newer version of Kestrune. Update Kestrune first.');
  }
  const { staging } = journalPaths(place.folders.data);
  removeFile(staging);
  mkdirSync(staging, { recursive: true });
  try {
    const database = join(staging, DATABASE);
    copyDatabaseFiles(join(backup.folder, DATABASE), database);
    const restored = openSound(database, backup.schemaVersion);
    if (restored === null) throw new BackupError('That backup is damaged and can’t be restored.');
    try {
      keepOwnSettings(place.journal, restored);
      setLastRestore(restored, { at: new Date().toISOString(), backedUpAt: backup.createdAt });
    } finally {
      restored.close();
    }
    copyScreenshots(join(backup.folder, SCREENSHOTS), join(staging, SCREENSHOTS));
    // Another PC may have removed it meanwhile, or its drive is gone: that looks like a backup without screenshots.
    if (readManifest(backup.folder) === null) throw new BackupError(GONE);
    writeFileSync(join(staging, READY), name);
  } catch (error) {
    discardFile(staging);
    throw error;
  }
}

/**
 * Opens the copy, unless it is damaged. That brings an old one up to date as well: once the journal has been replaced,
 * it would be too late to fail on that.
 */
function openSound(file: string, schemaVersion: number): Journal | null {
  try {
    const database = new BetterSqlite3(file);
    try {
      // An emptied file would pass for a new journal.
      if (Number(database.pragma('user_version', { simple: true })) < schemaVersion) return null;
      if (database.pragma('quick_check', { simple: true }) !== 'ok') return null;
      dropTriggersAndViews(database);
    } finally {
      database.close();
    }
    return openDatabase(file);
  } catch (error) {
    if (isDriveFull(error)) throw error;
    return null;
  }
}

/** A backup can come from someone else. No journal holds triggers or views, which would act on what the trader writes. */
function dropTriggersAndViews(database: Journal): void {
  const drops = `SELECT format('DROP %s IF EXISTS "%w"', type, name) FROM sqlite_schema WHERE type IN ('trigger', 'view')`;
  for (const drop of database.prepare<[], string>(drops).pluck().all()) database.exec(drop);
}

import { chmod, copyFile, mkdir, stat } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import type BetterSqlite3 from 'better-sqlite3';
import { RESTORE_PROBLEM } from '../../../shared/settings/backup';
import { exists } from '../../platform/exists';
import { discardFolders, isHeld, removeFolder, whenFree } from '../../platform/fileSteps';
import { type Journal, openDatabase, SCHEMA_VERSION } from '../../store/database';
import { inThread } from '../../store/inThread';
import { isDriveFull } from '../../store/isDriveFull';
import { setLastRestore } from '../../store/settings';
import { journalPaths } from './applyStagedRestore';
import { DATABASE, readBackups, type StoredBackup } from './backupFolder';
import { readManifest } from './backupManifest';
import { fetchScreenshots } from './fetchScreenshots';
import { backupRoot, type JournalPlace } from './ownBackups';
import { keepOwnSettings } from './ownSettings';
import { renewTables } from './renewTables';

const GONE = 'That backup no longer exists.';
const FULL = 'The drive that holds your journal or its screenshots is full. Nothing was restored.';
const BLOCKED = 'Kestrune can’t write to the screenshots folder. Nothing was restored.';

/** A restore that is refused; the trader reads the message. */
export class BackupError extends Error {}

const damagedFolders = new Set<string>();

/** Whether a restore has shown that a backup is damaged. */
export function isKnownDamaged({ folder }: StoredBackup): boolean {
  return damagedFolders.has(folder);
}

/**
 * Copies a backup, from the backup folder in use unless told otherwise, beside the journal. It takes the journal's place
 * only once it has been marked as ready.
 */
export async function stageRestore(place: JournalPlace, name: string, from = backupRoot(place)): Promise<void> {
  const backup = (await readBackups(from)).find((candidate) => candidate.name === name);
  if (backup === undefined) throw new BackupError(GONE);
  refuseNewer(backup.schemaVersion);
  const { staging } = journalPaths(place.folders.data);
  try {
    await removeFolder(staging);
    await mkdir(staging, { recursive: true });
    const database = join(staging, DATABASE);
    await fetchDatabase(join(backup.folder, DATABASE), database);
    const restored = await openSound(database, backup.schemaVersion);
    if (restored === null) {
      damagedFolders.add(backup.folder);
      throw new BackupError('That backup is damaged and can’t be restored.');
    }
    try {
      // Nothing can be done while the journal is replaced, and many pictures take long to copy.
      const missingScreenshots = await fetchScreenshots(restored, backup, needBackup).catch(screenshotsFailed);
      // Last, since the trader may change them meanwhile.
      keepOwnSettings(place.journal, restored);
      setLastRestore(restored, { at: new Date().toISOString(), backedUpAt: backup.createdAt, missingScreenshots });
    } finally {
      restored.close();
    }
  } catch (error) {
    await discardFolders([staging]);
    await needBackup(backup);
    if (isDriveFull(error)) throw new BackupError(FULL);
    throw isHeld(error) ? new BackupError(RESTORE_PROBLEM) : error;
  }
}

function refuseNewer(schemaVersion: number): void {
  if (schemaVersion <= SCHEMA_VERSION) return;
  throw new BackupError('This backup was made by a newer version of Kestrune. Update Kestrune first.');
}

/** Another PC may have removed it meanwhile; or its drive was taken away, and then the backup folder is missing too. */
async function needBackup({ folder }: StoredBackup): Promise<void> {
  await stat(dirname(folder));
  if ((await readManifest(folder)) === null) throw new BackupError(GONE);
}

function screenshotsFailed(error: unknown): never {
  if (isDriveFull(error)) throw error;
  console.error('Restoring the screenshots failed', error);
  throw new BackupError(BLOCKED);
}

/** A virus scanner may hold a backup that is read, and its copy as soon as it is there: a large one takes it long. */
const SCANNED_WITHIN_MS = 10_000;

async function fetchDatabase(from: string, to: string): Promise<void> {
  await fetchFile(from, to);
  // That of a damaged journal was copied as it lay there.
  if (await exists(`${from}-wal`)) await fetchFile(`${from}-wal`, `${to}-wal`);
}

async function fetchFile(from: string, to: string): Promise<void> {
  await whenFree(() => copyFile(from, to), SCANNED_WITHIN_MS);
  // The copy of a write-protected backup is protected, too. Some drives know no such thing.
  await chmod(to, 0o600).catch(() => {});
}

/**
 * Opens the copy, unless it is damaged. That brings an old one up to date as well: once the journal has been replaced,
 * it would be too late to fail on that.
 */
async function openSound(file: string, schemaVersion: number): Promise<Journal | null> {
  const open = async () => {
    const version = await inThread(soundVersion, file);
    // An emptied file would pass for a new journal.
    if (version < schemaVersion) return null;
    // The number that a backup tells is that of the program that made it, which may have been too old for its journal.
    refuseNewer(version);
    await renewTables(file, version);
    return openDatabase(file);
  };
  try {
    return await whenFree(open, SCANNED_WITHIN_MS);
  } catch (error) {
    if (error instanceof BackupError || isDriveFull(error) || isHeld(error)) throw error;
    return null;
  }
}

/** The schema version of a database, or -1 when it is damaged. */
function soundVersion(driver: typeof BetterSqlite3, file: string): number {
  const database = new driver(file);
  try {
    const isSound = database.pragma('quick_check', { simple: true }) === 'ok';
    return isSound ? Number(database.pragma('user_version', { simple: true })) : -1;
  } finally {
    database.close();
  }
}

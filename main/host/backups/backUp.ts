import {
  type BackupInfo,
  type BackupKind,
  type BackupSettings,
  DEFAULT_BACKUP_SETTINGS,
  RESTORE_PROBLEM,
} from '../../../shared/settings/backup';
import { isRecord } from '../../../shared/values/checks';
import type { SystemFolders } from '../../platform/host';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { screenshotFiles } from '../../screenshots/screenshotFiles';
import type { Journal } from '../../store/database';
import { getBackupSettings, getJournalId } from '../../store/settings';
import { holdsScreenshots, readBackups, type StoredBackup } from './backupFolder';
import { createBackup } from './createBackup';
import { pruneBackups } from './pruneBackups';

/** The journal and the folders around it. */
export type JournalPlace = { journal: Journal; folders: SystemFolders };

/** The stored settings, or the defaults while a damaged journal can't tell them: it is to be restored all the same. */
export function backupSettings(journal: Journal): BackupSettings {
  try {
    return getBackupSettings(journal);
  } catch {
    return DEFAULT_BACKUP_SETTINGS;
  }
}

/** The backup folder in use; it need not exist yet. */
export function backupRoot({ journal, folders }: JournalPlace): string {
  return backupSettings(journal).folder ?? folders.backups;
}

/** The backups of this journal, newest first; others may share the folder. */
export function ownBackups(place: JournalPlace): StoredBackup[] {
  const id = getJournalId(place.journal);
  return readBackups(backupRoot(place)).filter(({ journal }) => journal === id);
}

let problem: string | null = null;

/** What went wrong with the last backup, in words for the trader; null when it went well. */
export function backupProblem(): string | null {
  return problem;
}

/** Makes a backup and removes those beyond the number that the trader keeps; `spared` stays in any case. */
export function backUp(place: JournalPlace, kind: BackupKind, spared?: string): BackupInfo {
  const backupFolder = backupRoot(place);
  const made = createBackup(place.journal, { backupFolder, kind, screenshotsFolder: screenshotsFolder() });
  try {
    removeOldBackups(place, made.name, spared);
  } catch (error) {
    // The new backup is whole all the same. A damaged journal can't tell which backups are its own.
    console.error('Removing old backups failed', error);
  }
  problem = null;
  return made;
}

function removeOldBackups(place: JournalPlace, made: string, spared?: string): void {
  const backups = ownBackups(place);
  // While the screenshots' drive is gone, the last backup that holds them must not be pushed out.
  const lastShots = screenshotsAreGone(place.journal) ? backups.find(holdsScreenshots)?.name : undefined;
  const { keep } = getBackupSettings(place.journal);
  pruneBackups(backups, { keep, made, spared: [spared, lastShots], now: Date.now() });
}

function screenshotsAreGone(journal: Journal): boolean {
  const named = journal.prepare('SELECT 1 FROM screenshots LIMIT 1').get() !== undefined;
  return named && screenshotFiles(screenshotsFolder()).length === 0;
}

type BackupAttempt<Value> = { ok: true; value: Value } | { ok: false; message: string };

/** Runs a piece of backup work; a failure is logged, remembered and answered in words for the trader. */
export function tryBackup<Value>(work: () => Value): BackupAttempt<Value> {
  try {
    return { ok: true, value: work() };
  } catch (error) {
    return { ok: false, message: backupFailed(error) };
  }
}

/** The page has been told already that all is well when a backup takes the journal's place, so it reads this later. */
export function restoreFailed(error: unknown): void {
  console.error('Restoring the backup failed', error);
  problem = RESTORE_PROBLEM;
}

/** Logs and remembers a failure, and words it for the trader. */
export function backupFailed(error: unknown): string {
  console.error('Backup failed', error);
  problem = describe(error);
  return problem;
}

function describe(error: unknown): string {
  switch (isRecord(error) ? error.code : undefined) {
    case 'ENOSPC':
    case 'SQLITE_FULL':
      return 'The backup folder’s drive is full.';
    case 'EACCES':
    case 'EPERM':
      return 'Windows blocked Kestrune from writing to the backup folder. Choose another folder, or allow Kestrune in Windows Security → Ransomware protection.';
    case 'ENOENT':
      return 'The backup folder can’t be found. Is the drive connected?';
    default:
      return 'Something went wrong while backing up.';
  }
}

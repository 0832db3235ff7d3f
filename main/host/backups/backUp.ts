import type { BackupInfo, BackupKind } from '../../../shared/settings/backup';
import { isRecord } from '../../../shared/values/checks';
import type { SystemFolders } from '../../platform/host';
import { screenshotsFolder } from '../../sierra/screenshots/mediaFolder';
import { screenshotFiles } from '../../sierra/screenshots/screenshotFiles';
import type { Journal } from '../../store/database';
import { getBackupSettings } from '../../store/settings';
import { createBackup, holdsScreenshots, listBackups, pruneBackups } from './backupFolder';

/** The journal and the folders around it. */
export type JournalPlace = { journal: Journal; folders: SystemFolders };

/** The backup folder in use; it need not exist yet. */
export function backupRoot({ journal, folders }: JournalPlace): string {
  return getBackupSettings(journal).folder ?? folders.backups;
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
  const lastCopies = holdingWhatIsLost(place.journal, backupFolder, made);
  pruneBackups(backupFolder, getBackupSettings(place.journal).keep, [spared, ...lastCopies]);
  problem = null;
  return made;
}

/**
 * After a disaster the next backup must not push out the last good one: on a new PC the program starts with an empty
 * journal, and the screenshots' drive may be gone.
 */
function holdingWhatIsLost(journal: Journal, backupFolder: string, made: BackupInfo): (string | undefined)[] {
  const backups = listBackups(backupFolder);
  return [
    backups.find(({ trades }) => trades > 2 * made.trades)?.name,
    screenshotsAreGone(journal) ? backups.find(({ name }) => holdsScreenshots(backupFolder, name))?.name : undefined,
  ];
}

function screenshotsAreGone(journal: Journal): boolean {
  const named = journal.prepare('SELECT 1 FROM screenshots LIMIT 1').get() !== undefined;
  return named && screenshotFiles(screenshotsFolder()).length === 0;
}

export type BackupAttempt<Value> = { ok: true; value: Value } | { ok: false; message: string };

/** Runs a piece of backup work; a failure is logged, remembered and answered in words for the trader. */
export function tryBackup<Value>(work: () => Value): BackupAttempt<Value> {
  try {
    return { ok: true, value: work() };
  } catch (error) {
    return { ok: false, message: backupFailed(error) };
  }
}

/** Logs and remembers a failure, and words it for the trader. */
export function backupFailed(error: unknown): string {
  console.error('Backup failed', error);
  problem = describe(error);
  return problem;
}

export function describe(error: unknown): string {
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

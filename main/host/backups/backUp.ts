import {
  type BackupInfo,
  type BackupKind,
  type BackupState,
  DEFAULT_BACKUP_SETTINGS,
} from '../../../shared/settings/backup';
import type { SystemFolders } from '../../platform/host';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { screenshotFiles } from '../../screenshots/screenshotFiles';
import type { Journal } from '../../store/database';
import { getBackupSettings, getJournalId, getLastRestore } from '../../store/settings';
import { backupInfo, hasItsName, holdsScreenshots, readBackups, type StoredBackup } from './backupFolder';
import { forgetProblem } from './backupProblem';
import { createBackup } from './createBackup';
import { pruneBackups } from './pruneBackups';

/** The journal and the folders around it. */
export type JournalPlace = { journal: Journal; folders: SystemFolders };

/** What is stored, or the defaults while a damaged journal can't tell: it is to be restored all the same. */
export function backupRecords(journal: Journal): Pick<BackupState, 'settings' | 'lastRestore'> {
  try {
    return { settings: getBackupSettings(journal), lastRestore: getLastRestore(journal) };
  } catch {
    return { settings: DEFAULT_BACKUP_SETTINGS, lastRestore: null };
  }
}

/** The backup folder in use; it need not exist yet. */
export function backupRoot({ journal, folders }: JournalPlace): string {
  return backupRecords(journal).settings.folder ?? folders.backups;
}

/** The backups of this journal, newest first; others may share the folder, and those without an id are nobody's. */
export function ownBackups(place: JournalPlace): StoredBackup[] {
  const id = getJournalId(place.journal);
  return readBackups(backupRoot(place)).filter(({ journal }) => journal !== null && journal === id);
}

/** Makes a backup and removes those beyond the number that the trader keeps; `spared` stays in any case. */
export function backUp(place: JournalPlace, kind: BackupKind, spared?: string): BackupInfo {
  const backupFolder = backupRoot(place);
  const made = createBackup(place.journal, { backupFolder, kind, screenshotsFolder: screenshotsFolder() });
  try {
    if (hasItsName(made)) removeOldBackups(place, made.name, spared);
  } catch (error) {
    // The new backup is whole all the same. A damaged journal can't tell which backups are its own.
    console.error('Removing old backups failed', error);
  }
  forgetProblem();
  return backupInfo(made);
}

function removeOldBackups(place: JournalPlace, made: string, spared?: string): void {
  const backups = ownBackups(place).filter(hasItsName);
  // While the screenshots' drive is gone, the last backup that holds them must not be pushed out.
  const lastShots = screenshotsAreGone(place.journal) ? backups.find(holdsScreenshots)?.name : undefined;
  const { keep } = getBackupSettings(place.journal);
  pruneBackups(backups, { keep, made, spared: [spared, lastShots], now: Date.now() });
}

function screenshotsAreGone(journal: Journal): boolean {
  const named = journal.prepare('SELECT 1 FROM screenshots LIMIT 1').get() !== undefined;
  return named && screenshotFiles(screenshotsFolder()).length === 0;
}

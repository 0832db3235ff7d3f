import type { BackupInfo, BackupKind } from '../../../shared/settings/backup';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { screenshotFiles } from '../../screenshots/screenshotFiles';
import type { Journal } from '../../store/database';
import { getBackupSettings } from '../../store/settings';
import { backupInfo, hasItsName, holdsScreenshots } from './backupFolder';
import { forgetProblem } from './backupProblem';
import { createBackup } from './createBackup';
import { backupRoot, type JournalPlace, ownBackups } from './ownBackups';
import { pruneBackups } from './pruneBackups';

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

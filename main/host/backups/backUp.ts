/*
 * Carries one backup through: it is created, older ones are removed, and the remembered problem is
 * cleared. A step that throws ends the run, so an earlier problem stays remembered.
 */
import type { BackupKind } from '../../../shared/settings/backup';
import { screenshotsFolder } from '../../screenshots/mediaFolder';
import { hasItsName, type StoredBackup } from './backupFolder';
import { forgetProblem } from './backupProblem';
import { createBackup } from './createBackup';
import { backupRoot, type JournalPlace } from './ownBackups';
import { removeOldBackups } from './removeOldBackups';

/** Makes a backup and removes those beyond the number that the trader keeps. */
export async function backUp(place: JournalPlace, kind: BackupKind): Promise<StoredBackup> {
  const { journal } = place;
  const backupFolder = backupRoot(place);
  const made = await createBackup(journal, { backupFolder, kind, screenshotsFolder: screenshotsFolder() });
  // While the new backup's folder still ends in ".partial", no older one is removed.
  if (hasItsName(made)) await removeOldBackups(journal, backupFolder, made);
  forgetProblem();
  return made;
}

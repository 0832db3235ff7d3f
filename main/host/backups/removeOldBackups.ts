import type { Journal } from '../../store/database';
import { getBackupSettings } from '../../store/settings';
import { hasItsName, type StoredBackup } from './backupFolder';
import { agesNow, keptAfterRestores } from './beforeRestores';
import { beyondKept, deleteBackups } from './deleteBackups';
import { knownAmong } from './knownBackups';
import { lastWithPictures } from './lastWithPictures';
import { ownBackups } from './ownBackups';

/** The names of the backups that something is done with, or will be next. */
const wanted: string[] = [];

/** Keeps a backup until the work with it is done, also while that waits for another backup to end. */
export async function withBackup(name: string, work: () => Promise<void>): Promise<void> {
  wanted.push(name);
  try {
    await work();
  } finally {
    wanted.splice(wanted.indexOf(name), 1);
  }
}

/**
 * Removes the backups beyond the number that the trader keeps, once another was made or has got its name, but none that
 * may be missed. `made` is the newest whatever the clock says.
 */
export async function removeOldBackups(journal: Journal, backupFolder: string, made?: StoredBackup): Promise<void> {
  try {
    const backups = (await ownBackups(journal, backupFolder)).filter(hasItsName);
    const known = knownAmong(journal, backups);
    const kept = keptAfterRestores(known, agesNow(journal));
    const old = beyondKept(known, {
      keep: getBackupSettings(journal).keep,
      made: made?.name,
      now: Date.now(),
    }).filter((backup) => !kept.includes(backup) && !wanted.includes(backup.name));
    const staying = backups.filter((backup) => !old.includes(backup));
    const last = await lastWithPictures(journal, { old, staying, made });
    await deleteBackups(old.filter((backup) => !last.includes(backup)));
  } catch (error) {
    // The new backup is whole all the same. A damaged journal can't tell which backups are its own.
    console.error('Removing old backups failed', error);
  }
}

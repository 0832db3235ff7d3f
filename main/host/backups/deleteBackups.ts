import { rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { isSafetyCopy } from '../../../shared/settings/backup';
import { GIVE_UP_MS, removeFolder, whenFree } from '../../platform/fileSteps';
import { PARTIAL, type StoredBackup } from './backupFolder';
import { MANIFEST } from './backupManifest';

type Kept = {
  /** How many regular backups stay, and how many safety copies. */
  keep: number;
  /** The name of the backup just made, which is the newest whatever the clock says. */
  made: string | undefined;
  now: number;
};

/** Those of one journal's backups, which come newest first, that are more than the trader keeps. */
export function beyondKept(backups: readonly StoredBackup[], { keep, made, now }: Kept): StoredBackup[] {
  const isFromLater = ({ createdAt }: StoredBackup) => Date.parse(createdAt) > now;
  // A clock that once was wrong must not make an old backup the newest for years.
  const rank = (backup: StoredBackup) => (backup.name === made ? 0 : isFromLater(backup) ? 2 : 1);
  const ranked = backups.toSorted((a, b) => rank(a) - rank(b));
  const groups = [ranked.filter(({ kind }) => isSafetyCopy(kind)), ranked.filter(({ kind }) => !isSafetyCopy(kind))];
  return groups.flatMap((group) => group.slice(keep));
}

/** Those that can't be deleted are waited for together, not one after another. */
export async function deleteBackups(backups: readonly StoredBackup[]): Promise<void> {
  const end = Date.now() + GIVE_UP_MS;
  for (const backup of backups) await deleteBackup(backup, end);
}

/** Cut off at any moment, it leaves either a whole backup or what is known as a leftover. */
async function deleteBackup({ name, folder }: StoredBackup, end: number): Promise<void> {
  const partial = folder + PARTIAL;
  try {
    await whenFree(() => rename(folder, partial), end - Date.now());
    await whenFree(() => rm(join(partial, MANIFEST), { force: true }), end - Date.now());
    await removeFolder(partial, end - Date.now());
  } catch (error) {
    console.error(`Removing the old backup "${name}" failed`, error);
  }
}

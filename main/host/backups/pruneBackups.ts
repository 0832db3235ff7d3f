import { isSafetyCopy } from '../../../shared/settings/backup';
import { discardFile } from '../../platform/fileSteps';
import type { StoredBackup } from './backupFolder';

type Pruning = {
  /** How many regular backups stay, and how many safety copies. */
  keep: number;
  /** The backup just made, which is the newest whatever the clock says. */
  made: string;
  /** Others that stay in any case. */
  spared: readonly (string | undefined)[];
  now: number;
};

/** Removes the oldest of one journal's backups, which come newest first. */
export function pruneBackups(backups: readonly StoredBackup[], { keep, made, spared, now }: Pruning): void {
  const isFromLater = ({ createdAt }: StoredBackup) => Date.parse(createdAt) > now;
  // A clock that once was wrong must not make an old backup the newest for years.
  const rank = (backup: StoredBackup) => (backup.name === made ? 0 : isFromLater(backup) ? 2 : 1);
  const ranked = backups.toSorted((a, b) => rank(a) - rank(b));
  const groups = [ranked.filter(({ kind }) => isSafetyCopy(kind)), ranked.filter(({ kind }) => !isSafetyCopy(kind))];
  for (const { name, folder } of groups.flatMap((group) => group.slice(keep))) {
    if (!spared.includes(name)) discardFile(folder);
  }
}

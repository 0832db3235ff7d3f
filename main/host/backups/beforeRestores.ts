import { DAY_MS } from '../../../shared/time/days';
import type { StoredBackup } from './backupFolder';

/** A restore takes back the latest trades, notes and screenshots: the trader may come to look for them much later. */
const MISSED_MS = 30 * DAY_MS;

/** Whether a backup holds what a restore took from the journal not long ago. */
export function mayBeMissed({ kind, createdAt }: StoredBackup, now: number): boolean {
  return kind === 'before-restore' && now - Date.parse(createdAt) < MISSED_MS;
}

/**
 * The safety copies that stay after restores, of backups that come newest first. Of several on one day the first took
 * the trader's work; the others went from one old journal to the next, and stay for a day.
 */
export function keptAfterRestores(backups: readonly StoredBackup[], now: number): StoredBackup[] {
  let first = Number.NEGATIVE_INFINITY;
  return backups
    .filter((backup) => mayBeMissed(backup, now))
    .toReversed()
    .filter(({ createdAt }) => {
      const moment = Date.parse(createdAt);
      const isFirst = moment >= first + DAY_MS;
      if (isFirst) first = moment;
      return isFirst || now - moment < DAY_MS;
    });
}

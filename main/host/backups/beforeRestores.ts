import { DAY_MS, localDay } from '../../../shared/time/days';
import type { Journal } from '../../store/database';
import { getBinLook } from '../../store/settings';
import type { StoredBackup } from './backupFolder';

/** A restore takes back the latest trades, notes and screenshots: the trader may come to look for them much later. */
const MISSED_MS = 30 * DAY_MS;

type AgeOf = (backup: StoredBackup) => number;

/** Tells how old backups are in milliseconds. As in the bin, the time counts anew once the clock was wrong. */
export function agesNow(journal: Journal): AgeOf {
  const now = Date.now();
  const since = Date.parse(getBinLook(journal)?.since ?? '') || 0;
  return ({ createdAt }) => now - Math.max(Date.parse(createdAt), since);
}

/** Whether a backup holds what a restore took from the journal not long ago. */
export function mayBeMissed(backup: StoredBackup, ageOf: AgeOf): boolean {
  return backup.kind === 'before-restore' && ageOf(backup) < MISSED_MS;
}

/** Of what restores took on different days, so many stay beside the oldest. */
export const LATEST_TAKEN = 3;

/**
 * The safety copies that stay after restores, of backups that come newest first. Of several on one day the first took
 * the trader's work; the others went from one old journal to the next, and stay for a day. Who carries the journal
 * between two PCs restores it every day, so that not all of the first ones can stay.
 */
export function keptAfterRestores(backups: readonly StoredBackup[], ageOf: AgeOf): StoredBackup[] {
  const taken = backups.filter((backup) => mayBeMissed(backup, ageOf));
  // The earliest of a day comes last, and takes the place of the others.
  const byDay = new Map(taken.map((backup) => [localDay(new Date(backup.createdAt)), backup]));
  const firsts = [...byDay.values()];
  const kept = [...firsts.slice(0, LATEST_TAKEN), ...firsts.slice(-1)];
  return taken.filter((backup) => kept.includes(backup) || ageOf(backup) < DAY_MS);
}

import { dirname, join } from 'node:path';
import { DAY_MS } from '../../../shared/time/days';
import { exists } from '../../sierra/files/isThere';
import type { Journal } from '../../store/database';
import { getBackupSettings } from '../../store/settings';
import { hasItsName, SCREENSHOTS, type StoredBackup } from './backupFolder';
import { ownBackups } from './ownBackups';
import { pruneBackups } from './pruneBackups';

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

/** Removes the backups beyond the number that the trader keeps, once another was made, but none that may be missed. */
export async function removeOldBackups(journal: Journal, made: StoredBackup): Promise<void> {
  const backups = (await ownBackups(journal, dirname(made.folder))).filter(hasItsName);
  // Made while the screenshots' drive was gone, it must not push out the last one that holds them.
  const lastShots = namesScreenshots(journal) ? await firstWithScreenshots([made, ...backups]) : undefined;
  const { keep } = getBackupSettings(journal);
  const spared = [...wanted, lastShots, ...earlierThatDay(made, backups)];
  await pruneBackups(backups, { keep, made: made.name, spared, now: Date.now() });
}

/**
 * Whoever restores twice, since the first backup was the wrong one, may want the journal as it was before both, until a
 * large change builds on the last.
 */
function earlierThatDay(made: StoredBackup, backups: readonly StoredBackup[]): string[] {
  if (made.kind === 'before-change') return [];
  const dayBefore = Date.parse(made.createdAt) - DAY_MS;
  return backups
    .filter(({ kind, createdAt }) => kind === 'before-restore' && Date.parse(createdAt) > dayBefore)
    .map(({ name }) => name);
}

function namesScreenshots(journal: Journal): boolean {
  return journal.prepare('SELECT 1 FROM screenshots LIMIT 1').get() !== undefined;
}

async function firstWithScreenshots(backups: readonly StoredBackup[]): Promise<string | undefined> {
  const holdThem = await Promise.all(backups.map(({ folder }) => exists(join(folder, SCREENSHOTS))));
  return backups.find((_, place) => holdThem[place])?.name;
}

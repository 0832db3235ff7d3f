import { type BinLook, nextLook, retentionCutoff } from '../../shared/settings/retention';
import type { Journal } from './database';
import { purgeDeletedScreenshots } from './screenshots';
import { purgeSessions } from './sessionRecords';
import { getBinLook, getLastRestore, getRetention, setBinLook } from './settings';
import { purgeTagItems } from './tags/deletedTagItems';
import { purgeTrades } from './trades/deletedTrades';

const CHECK_EVERY_MS = 60_000;

/** Deletes screenshot files that nothing names any more. */
type DeleteFiles = (names: string[]) => Promise<void>;

/** Removes expired items now and every minute; answers what stops it. */
export function startRetention(journal: Journal, deleteFiles: DeleteFiles): () => void {
  void applyRetention(journal, deleteFiles);
  const timer = setInterval(() => void applyRetention(journal, deleteFiles), CHECK_EVERY_MS);
  return () => clearInterval(timer);
}

/** One run; a failure is logged and tried again with the next one. */
export async function applyRetention(journal: Journal, deleteFiles: DeleteFiles): Promise<void> {
  try {
    const files = purgeExpired(journal);
    if (files.length > 0) await deleteFiles(files);
  } catch (error) {
    console.error('Removing expired deleted items failed', error);
  }
}

/** Also while nothing is removed: the trader may want that later. */
function lookAtBin(journal: Journal, now: Date): BinLook {
  const last = getBinLook(journal);
  const look = nextLook(last, now, getRetention(journal));
  if (look !== last) setBinLook(journal, look);
  return look;
}

/** Lets everything in the bin wait from now on. */
export function waitAnew(journal: Journal, now = new Date()): void {
  const at = now.toISOString();
  setBinLook(journal, { at, since: at });
}

/**
 * Removes for good what has been in the Deleted bin for longer than the trader set. Answers the file names of the
 * screenshots that went with it, for the caller to delete.
 */
export function purgeExpired(journal: Journal, now = new Date()): string[] {
  const { since } = lookAtBin(journal, now);
  const cutoff = retentionCutoff(now, getRetention(journal))?.toISOString();
  if (cutoff === undefined) return [];
  // What a restore brought back into the bin waits there from then on, and all else is younger.
  if (since >= cutoff || (getLastRestore(journal)?.at ?? '') >= cutoff) return [];
  const expired = (sql: string) => journal.prepare<[string], number>(sql).pluck().all(cutoff);

  const files = [
    ...purgeTrades(journal, expired('SELECT id FROM trades WHERE deleted_at < ?')),
    ...purgeSessions(journal, expired('SELECT id FROM sessions WHERE deleted_at < ?')),
    ...purgeDeletedScreenshots(journal, expired('SELECT id FROM screenshots WHERE deleted_at < ?')),
  ];
  // Trades deleted with an account carry its deletion time: they have just gone.
  journal.prepare('DELETE FROM accounts WHERE deleted_at < ?').run(cutoff);
  purgeTagItems(journal, {
    tagIds: expired('SELECT id FROM tags WHERE deleted_at < ?'),
    groupIds: expired('SELECT id FROM tag_groups WHERE deleted_at < ?'),
  });
  return files;
}

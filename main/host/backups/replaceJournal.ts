import { existsSync } from 'node:fs';
import BetterSqlite3 from 'better-sqlite3';
import { discardFile, moveFile, removeFile } from '../../platform/fileSteps';
import { isDamaged } from '../../store/isDamaged';

/** Another program may hold the journal's file; it gets so long to let go. */
const REPLACE_WITHIN_MS = 5000;

/**
 * Gives the journal's place to another database in a single step, so that at any moment there is one of them whole. The
 * journal must be closed.
 */
export function replaceJournal(database: string, next: string): void {
  takeInChanges(database);
  // Left behind, they would be taken for changes of the next one.
  for (const companion of ['-wal', '-shm']) removeFile(database + companion);
  moveFile(next, database, REPLACE_WITHIN_MS);
}

/** What a killed program wrote last lies beside its journal, which must be whole in case it stays. */
function takeInChanges(database: string): void {
  if (!existsSync(`${database}-wal`)) return;
  const journal = new BetterSqlite3(database);
  try {
    journal.pragma('wal_checkpoint(TRUNCATE)');
  } catch (error) {
    if (!isDamaged(error)) throw error;
  } finally {
    journal.close();
  }
}

/** Earlier releases moved the journal aside while another took its place. Ended at that moment, they left it there. */
export function settleReplacedJournal(database: string): void {
  const aside = `${database}.replaced`;
  if (!existsSync(aside)) return;
  if (existsSync(database)) discardFile(aside);
  else moveFile(aside, database);
}

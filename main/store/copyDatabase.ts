import type BetterSqlite3 from 'better-sqlite3';

/**
 * Copies a journal as it is at one moment, without its gaps, and answers how many trades the copy shows.
 *
 * The copy has no id: put in place by hand, on another PC say, it becomes a journal of its own. Writing also brings the
 * whole copy safely onto the drive, which the database leaves undone when it makes one; older backups may go next.
 */
export function copyDatabase(driver: typeof BetterSqlite3, from: string, to: string): number {
  const journal = new driver(from, { fileMustExist: true });
  try {
    journal.prepare('VACUUM INTO ?').run(to);
  } finally {
    journal.close();
  }
  const copy = new driver(to);
  try {
    copy.exec(`UPDATE app_settings SET value = 'null' WHERE key = 'journalId'`);
    return Number(copy.prepare('SELECT count(*) FROM trades WHERE deleted_at IS NULL').pluck().get());
  } finally {
    copy.close();
  }
}

import { randomUUID } from 'node:crypto';
import BetterSqlite3 from 'better-sqlite3';
import { MIGRATIONS } from './migrations/migrations';
import { doubtAllEntries, noteChangedEntries } from './trades/changedEntries';
import { noteChangedStops } from './trades/changedStops';
import { inTransaction } from './transaction';

/** The one open connection to the trader's journal file. */
export type Journal = BetterSqlite3.Database;

/** The schema of a journal file is the number of upgrade steps that it has been through. */
export const SCHEMA_VERSION = MIGRATIONS.length;

/**
 * Opens the journal file, made when missing, and brings it to the current schema. `beforeUpgrade` runs before the first
 * upgrade step of a journal that an earlier release has written.
 */
export function openDatabase(path: string, beforeUpgrade?: (journal: Journal) => void): Journal {
  const journal = new BetterSqlite3(path);
  try {
    // Under WAL the driver syncs only at checkpoints, so that a power cut could take the last notes.
    journal.exec('PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON; PRAGMA synchronous = FULL');
    // What notes the changes below must see also the rows that an INSERT OR REPLACE takes away, and need no room on a
    // drive. Choosing where temporary tables are kept drops those that there are, with every trigger.
    journal.exec('PRAGMA recursive_triggers = ON; PRAGMA temp_store = MEMORY');
    const version = schemaVersion(journal);
    if (version > 0 && version < SCHEMA_VERSION) beforeUpgrade?.(journal);
    migrate(journal);
    needWriting(journal);
    noteChangedEntries(journal);
    noteChangedStops(journal);
    const id = randomUUID();
    journal.function('connection_id', () => id);
    return journal;
  } catch (error) {
    journal.close();
    throw error;
  }
}

/** The system opens a file that another program holds for reading only, without a word: the first change would tell. */
function needWriting(journal: Journal): void {
  journal.pragma(`user_version = ${schemaVersion(journal)}`);
}

function schemaVersion(journal: Journal): number {
  return Number(journal.pragma('user_version', { simple: true }));
}

/** Whether a newer release has used the journal: it opens all the same, but may lack what this one asks for. */
export function isNewer(journal: Journal): boolean {
  return schemaVersion(journal) > SCHEMA_VERSION;
}

/** Runs the upgrade steps that the file lacks, each in a transaction together with its version number. */
export function migrate(journal: Journal, target = SCHEMA_VERSION): void {
  const version = schemaVersion(journal);
  if (version >= target) return;
  // Rebuilding a table drops the old one, which would take the rows that refer to it along.
  journal.pragma('foreign_keys = OFF');
  try {
    let before = brokenLinks(journal);
    for (const [index, step] of MIGRATIONS.slice(0, target).entries()) {
      if (index < version) continue;
      const next = index + 1;
      inTransaction(journal, () => {
        if (typeof step === 'string') journal.exec(step);
        else step(journal);
        const now = brokenLinks(journal);
        if (now.some(({ link, count }) => count > (before.find((old) => old.link === link)?.count ?? 0))) {
          throw new Error(`Upgrade step ${next} left broken links between tables`);
        }
        before = now;
        // The steps change trades as well, and the program that brings them may copy stops by other rules.
        if (next === SCHEMA_VERSION) doubtAllEntries(journal);
        journal.pragma(`user_version = ${next}`);
      });
    }
  } finally {
    journal.pragma('foreign_keys = ON');
  }
}

/** How many rows of each table name a row of another that is gone: an earlier release may have left some. */
function brokenLinks(journal: Journal): { link: string; count: number }[] {
  return journal
    .prepare<[], { link: string; count: number }>(
      `SELECT "table" || ' to ' || parent AS link, count(*) AS count FROM pragma_foreign_key_check GROUP BY link`,
    )
    .all();
}

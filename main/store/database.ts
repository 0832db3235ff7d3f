import BetterSqlite3 from 'better-sqlite3';
import { MIGRATIONS } from './migrations/migrations';
import { inTransaction } from './transaction';

/** The one open connection to the trader's journal file. */
export type Journal = BetterSqlite3.Database;

/** The schema of a journal file is the number of upgrade steps that it has been through. */
export const SCHEMA_VERSION = MIGRATIONS.length;

/** Opens the journal file, made when missing, and brings it to the current schema. */
export function openDatabase(path: string): Journal {
  const journal = new BetterSqlite3(path);
  try {
    // Under WAL the driver syncs only at checkpoints, so that a power cut could take the last notes.
    journal.exec('PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON; PRAGMA synchronous = FULL');
    migrate(journal);
    needWriting(journal);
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

/** Runs the upgrade steps that the file lacks, each in a transaction together with its version number. */
export function migrate(journal: Journal): void {
  const version = schemaVersion(journal);
  if (version >= SCHEMA_VERSION) return;
  // Rebuilding a table drops the old one, which would take the rows that refer to it along.
  journal.pragma('foreign_keys = OFF');
  try {
    for (const [index, step] of MIGRATIONS.entries()) {
      if (index < version) continue;
      const next = index + 1;
      inTransaction(journal, () => {
        if (typeof step === 'string') journal.exec(step);
        else step(journal);
        if (journal.prepare('PRAGMA foreign_key_check').get()) {
          throw new Error(`Upgrade step ${next} left broken links between tables`);
        }
        journal.pragma(`user_version = ${next}`);
      });
    }
  } finally {
    journal.pragma('foreign_keys = ON');
  }
}

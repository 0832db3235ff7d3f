import { existsSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { discardFile, discardFolders } from '../../platform/fileSteps';
import { getJournalId } from '../../store/settings';
import { DATABASE } from './backupFolder';
import { inBackupTurn } from './backupTurn';
import { replaceJournal } from './replaceJournal';

const READY = 'ready';

export function journalPaths(dataFolder: string) {
  return {
    database: join(dataFolder, 'kestrune.db'),
    staging: join(dataFolder, 'restore-staging'),
  };
}

/** Marks a staged backup as complete: it takes the journal's place next, or at the next start. */
export function markStaged(dataFolder: string, name: string): void {
  writeFileSync(join(journalPaths(dataFolder).staging, READY), name);
}

/**
 * Puts a staged backup in the place of the journal, which must be closed, and answers the backup's name; null when
 * nothing was staged. When the journal can't be replaced, the staged backup is thrown away: carried out later, it would
 * take what the trader has written since.
 */
export function applyStagedRestore(dataFolder: string): string | null {
  const { database, staging } = journalPaths(dataFolder);
  try {
    const marker = join(staging, READY);
    if (!existsSync(marker)) return null;
    const name = readFileSync(marker, 'utf8');
    const next = join(staging, DATABASE);
    // Without it only the clean-up was left to do: the staged database is moved, not copied.
    if (existsSync(next)) {
      needJournal(next);
      replaceJournal(database, next);
    }
    return name;
  } finally {
    dropStaged(staging);
  }
}

/** Whatever has become of the staged database since, only a journal may take the place of one. */
function needJournal(file: string): void {
  const database = new BetterSqlite3(file);
  try {
    if (getJournalId(database) === null) throw new Error(`${file} is no journal`);
  } finally {
    database.close();
  }
}

/** Without its marker it is never applied. Nobody waits for the rest. */
function dropStaged(staging: string): void {
  discardFile(join(staging, READY));
  void inBackupTurn(() => discardFolders([staging]));
}

/** Between staging a backup and putting it in place lies a moment; a journal changed after that holds later work. */
const MOMENT_MS = 10_000;

/** Drops what an earlier run staged and could neither put in place nor remove, once the trader has gone on since. */
export function dropOvertakenRestore(dataFolder: string): void {
  const { database, staging } = journalPaths(dataFolder);
  const staged = statSync(join(staging, READY), { throwIfNoEntry: false })?.mtimeMs ?? Number.POSITIVE_INFINITY;
  const isOvertaken = [database, `${database}-wal`].some((file) => {
    const changed = statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;
    return changed > staged + MOMENT_MS;
  });
  if (isOvertaken) dropStaged(staging);
}

import { existsSync } from 'node:fs';
import type { SystemFolders } from '../platform/host';
import { StartError } from '../platform/startError';
import { screenshotsFolder } from '../sierra/screenshots/mediaFolder';
import { type Journal, openDatabase } from '../store/database';
import { backupRoot } from './backups/backUp';
import { createBackup } from './backups/backupFolder';
import { applyStagedRestore, isRestoreStaged, journalPaths } from './backups/stagedRestore';

export type OpenJournal = {
  /**
   * The journal as every service holds it: whatever is asked of it is done by the connection that is open at that
   * moment, so that a restore can replace the database underneath.
   */
  journal: Journal;
  /** Puts a staged backup in the journal's place; answers false when the journal is closed for good. */
  swap(): boolean;
  close(): void;
};

/** Opens the journal, after a restore that an earlier run has left. */
export function openJournal(folders: SystemFolders): OpenJournal {
  const { database } = journalPaths(folders.data);
  restoring(() => {
    if (isRestoreStaged(folders.data)) keepLaterWork(folders, database);
    applyStagedRestore(folders.data, screenshotsFolder());
  });
  let current = openAtStart(database);
  let closed = false;
  return {
    journal: forwarding(() => current),
    swap() {
      if (closed) return false;
      current.close();
      restoring(() => applyStagedRestore(folders.data, screenshotsFolder()));
      current = openDatabase(database);
      return true;
    },
    close() {
      closed = true;
      current.close();
    },
  };
}

function openAtStart(database: string): Journal {
  try {
    return openDatabase(database);
  } catch (cause) {
    const help =
      "To go on from a backup, remove it with the files named like it, and copy the backup's kestrune.db there.";
    throw new StartError(`Kestrune can't open its journal ${database}. ${help}`, { cause });
  }
}

/** The trader may have worked on since the restore failed, and the safety copy made before it holds none of that. */
function keepLaterWork(folders: SystemFolders, database: string): void {
  const journal = openIfPossible(database);
  if (journal === null) return;
  try {
    createBackup(journal, {
      backupFolder: backupRoot({ journal, folders }),
      kind: 'before-restore',
      screenshotsFolder: screenshotsFolder(),
    });
  } finally {
    journal.close();
  }
}

/** Null for a journal that is missing or damaged: nobody can have written to that one. */
function openIfPossible(database: string): Journal | null {
  if (!existsSync(database)) return null;
  try {
    return openDatabase(database);
  } catch {
    return null;
  }
}

function restoring(work: () => void): void {
  try {
    work();
  } catch (error) {
    console.error('Restoring the backup failed', error);
  }
}

function forwarding(current: () => Journal): Journal {
  return new Proxy(current(), {
    get(_first, name) {
      const journal = current();
      const member: unknown = Reflect.get(journal, name, journal);
      if (typeof member !== 'function') return member;
      return (...args: unknown[]) => {
        const now = current();
        return Reflect.apply(Reflect.get(now, name, now), now, args);
      };
    },
  });
}

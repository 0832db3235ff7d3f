import { randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import type { SystemFolders } from '../platform/host';
import { StartError } from '../platform/startError';
import { screenshotsFolder } from '../screenshots/mediaFolder';
import { type Journal, openDatabase } from '../store/database';
import { setJournalId } from '../store/settings';
import { restoreFailed } from './backups/backUp';
import { applyStagedRestore, journalPaths } from './backups/stagedRestore';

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

/** Opens the journal, after a restore that the end of an earlier run has cut off. */
export function openJournal(folders: SystemFolders): OpenJournal {
  const { database } = journalPaths(folders.data);
  const applyRestore = () => {
    try {
      applyStagedRestore(folders.data, screenshotsFolder());
    } catch (error) {
      restoreFailed(error);
    }
  };
  applyRestore();
  let current = openAtStart(database);
  let closed = false;
  return {
    journal: forwarding(() => current),
    swap() {
      if (closed) return false;
      current.close();
      applyRestore();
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
  const isNew = !existsSync(database);
  try {
    const journal = openDatabase(database);
    if (isNew) setJournalId(journal, randomUUID());
    return journal;
  } catch (cause) {
    const help =
      "To go on from a backup, remove it with the files named like it, and copy the backup's kestrune.db there.";
    throw new StartError(`Kestrune can't open its journal ${database}. ${help}`, { cause });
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

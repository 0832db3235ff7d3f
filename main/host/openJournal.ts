import { screenshotsFolder } from '../sierra/screenshots/mediaFolder';
import { type Journal, openDatabase } from '../store/database';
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

/** Opens the journal of a data folder, after a restore that an earlier run has left. */
export function openJournal(dataFolder: string): OpenJournal {
  const { database } = journalPaths(dataFolder);
  finishRestore(dataFolder);
  let current = openDatabase(database);
  let closed = false;
  return {
    journal: forwarding(() => current),
    swap() {
      if (closed) return false;
      current.close();
      finishRestore(dataFolder);
      current = openDatabase(database);
      return true;
    },
    close() {
      closed = true;
      current.close();
    },
  };
}

function finishRestore(dataFolder: string): void {
  try {
    applyStagedRestore(dataFolder, screenshotsFolder());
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

import { randomUUID } from 'node:crypto';
import { insist, isHeld } from '../platform/fileSteps';
import type { SystemFolders } from '../platform/host';
import { EXIT_CODES, StartError } from '../platform/startError';
import { type Journal, openDatabase } from '../store/database';
import { isDamaged } from '../store/isDamaged';
import { isDriveFull } from '../store/isDriveFull';
import { waitAnew } from '../store/retention';
import { beginTradingDay, getJournalId, keepSetupDone, setJournalId } from '../store/settings';
import { followTradingRules } from '../store/tradingRules';
import { applyStagedRestore, dropOvertakenRestore, journalPaths } from './backups/applyStagedRestore';
import { restoreFailed } from './backups/backupProblem';
import { keepJournal, takeBackJournal } from './backups/keptJournal';
import { settleBackupFolder } from './backups/ownBackups';
import { putDamagedAside, putEmptiedAside } from './backups/putAside';
import { settleReplacedJournal } from './backups/replaceJournal';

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

/** Another program, such as one that makes backups, may hold the journal's file; it gets so long to let go. */
const OPEN_WITHIN_MS = 10_000;

/** Opens the journal, after a restore that the end of an earlier run has cut off. */
export function openJournal(folders: SystemFolders): OpenJournal {
  const { database } = journalPaths(folders.data);
  const applyRestore = () => {
    try {
      applyStagedRestore(folders.data);
    } catch (error) {
      restoreFailed(error);
    }
  };
  const open = (beforeUpgrade?: typeof keepJournal) => {
    const journal = openDatabase(database, beforeUpgrade);
    tolerant('Choosing how days are counted failed', () => beginTradingDay(journal));
    tolerant('Reading the trading rules failed', () => followTradingRules(journal));
    tolerant('Noting that the journal is set up failed', () => keepSetupDone(journal));
    tolerant('Noting the backup folder failed', () => settleBackupFolder({ journal, folders }));
    return journal;
  };

  settleReplacedJournal(database);
  dropOvertakenRestore(folders.data);
  applyRestore();
  const begin = () => {
    insist(() => takeBackJournal(database), OPEN_WITHIN_MS);
    return insist(() => open(keepJournal), OPEN_WITHIN_MS);
  };
  let current = explained(database, () => {
    insist(() => putEmptiedAside(database), OPEN_WITHIN_MS);
    try {
      return begin();
    } catch (error) {
      if (!insist(() => putDamagedAside(database, error), OPEN_WITHIN_MS)) throw error;
      return begin();
    }
  });
  tolerant('Giving the journal an id failed', () => giveId(current));
  let closed = false;
  return {
    journal: forwarding(() => {
      // Another program may have held the file for longer than the swap could wait.
      if (!current.open && !closed) current = open();
      return current;
    }),
    swap() {
      if (closed) return false;
      current.close();
      applyRestore();
      current = insist(open, OPEN_WITHIN_MS);
      return true;
    },
    close() {
      closed = true;
      current.close();
    },
  };
}

function explained(database: string, open: () => Journal): Journal {
  try {
    return open();
  } catch (cause) {
    const { advice, exitCode } = adviceOn(cause);
    throw new StartError(`Kestrune can't open its journal ${database}. ${advice}`, { cause, exitCode });
  }
}

function adviceOn(error: unknown): { advice: string; exitCode?: number } {
  if (isHeld(error)) {
    const advice = 'It seems that another program is using it. Close that program, then start Kestrune again.';
    return { advice, exitCode: EXIT_CODES.journalHeld };
  }
  if (isDamaged(error)) {
    const advice =
      "It is damaged. To go on from a backup, remove it with the files named like it, and copy the backup's kestrune.db there.";
    return { advice };
  }
  if (isDriveFull(error)) {
    const advice = 'The drive is full. Your journal is as it was: make room, then start Kestrune again.';
    return { advice, exitCode: EXIT_CODES.driveFull };
  }
  return { advice: 'Its log tells why.' };
}

/**
 * A journal without one was begun just now, by an earlier release, or with the copy in a backup: what is in the bin of
 * that one would be removed at once.
 */
function giveId(journal: Journal): void {
  if (getJournalId(journal) !== null) return;
  setJournalId(journal, randomUUID());
  waitAnew(journal);
}

/** A damaged journal opens all the same, since a backup is restored in the window. */
function tolerant(failure: string, step: () => void): void {
  try {
    step();
  } catch (error) {
    console.error(failure, error);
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

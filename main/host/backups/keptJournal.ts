import { existsSync, writeFileSync } from 'node:fs';
import BetterSqlite3 from 'better-sqlite3';
import { discardFile, moveFile } from '../../platform/fileSteps';
import { pause } from '../../platform/pause';
import { atOnce } from '../../store/atOnce';
import type { Journal } from '../../store/database';
import { replaceJournal } from './replaceJournal';

// An upgrade changes the journal for good, and the release before may not be able to read it any more. So the journal is
// kept as it was until a window has opened on the upgraded one; a program that ends before that leaves it to the next.

/** Ends the name of the kept journal, which lies beside the upgraded one. */
export const KEPT = '.before-upgrade';
const keptFile = (database: string) => database + KEPT;

/**
 * The database has a number for its program's own use in each file, whatever its tables are. Set to this one, no window
 * has opened on the upgraded journal yet. A kept file alone doesn't tell: it may be one that couldn't be deleted.
 */
const UNTRIED = 1;

/** Keeps the journal as it is, right before its upgrade. */
export function keepJournal(journal: Journal): void {
  const kept = keptFile(journal.name);
  const copy = `${kept}.partial`;
  try {
    // Flushed: a power cut must not leave an empty copy under the name of a whole one.
    writeFileSync(copy, readWhole(journal), { flush: true });
    moveFile(copy, kept);
  } catch (error) {
    discardFile(copy);
    throw error;
  }
  journal.pragma(`application_id = ${UNTRIED}`);
}

/** The driver leaves out, without a word, what can't be read: what a drive failed to give for a moment is there the next time. */
function readWhole(journal: Journal): Buffer {
  const copy = journal.serialize();
  return copy.equals(journal.serialize()) ? copy : readWhole(journal);
}

/** Takes the kept journal back, with which no later work is lost: nobody has seen the upgraded one yet. */
export function takeBackJournal(database: string): void {
  const kept = keptFile(database);
  if (!existsSync(kept)) return;
  if (!existsSync(database) || isMarked(database)) replaceJournal(database, kept);
  else discardFile(kept);
}

/**
 * A window has opened on the journal: from here on it holds what the trader does. It fails at once while another program
 * has the journal locked.
 */
export function trustJournal(journal: Journal): void {
  if (!isUntried(journal)) return;
  try {
    atOnce(journal, () => journal.pragma('application_id = 0'));
  } finally {
    // Either is enough for the next start, should this one be killed meanwhile.
    discardFile(keptFile(journal.name));
  }
}

const TRY_AGAIN_MS = 100;

/** Does the same as soon as that is possible, and then what has to wait for it; nothing once the journal is closed. */
export async function onceTrusted(journal: Journal, next: () => void): Promise<void> {
  for (let isTold = false; journal.open; isTold = true) {
    try {
      trustJournal(journal);
      return next();
    } catch (error) {
      if (!isTold) console.error("The journal can't be written yet", error);
    }
    await pause(TRY_AGAIN_MS);
  }
}

/** Whether no window has opened on the journal since its upgrade. */
export function isUntried(journal: Journal): boolean {
  return journal.pragma('application_id', { simple: true }) === UNTRIED;
}

function isMarked(database: string): boolean {
  const journal = new BetterSqlite3(database);
  try {
    if (isUntried(journal)) return true;
    // This fails for a damaged one, of which the kept journal may be all that is left.
    journal.prepare('SELECT count(*) FROM sqlite_schema').get();
    return false;
  } finally {
    journal.close();
  }
}

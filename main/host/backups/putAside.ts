import { existsSync, readdirSync, statSync } from 'node:fs';
import { basename, dirname, join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { moveFile, removeFile } from '../../platform/fileSteps';
import { SCHEMA_VERSION } from '../../store/database';
import { isDamaged } from '../../store/isDamaged';
import { KEPT } from './keptJournal';

// A journal that can't be read any more makes room for a new one, in whose window its backup is restored. It is kept, since
// someone may yet get something out of it.

/** What belongs to a journal's file, or would be taken for a part of the next one. */
const COMPANIONS = ['-wal', '-shm', KEPT];

/** Opened, an emptied journal would pass for a new one, and the changes that lie beside it would be thrown away. */
export function putEmptiedAside(database: string): void {
  if (statSync(database, { throwIfNoEntry: false })?.size === 0) putAside(database);
}

/**
 * Keeps a journal that couldn't be opened under another name, unless it can be read by now: a drive that fails for a
 * moment makes a whole one look damaged. Answers whether there is one to open since.
 */
export function putDamagedAside(database: string, failure: unknown): boolean {
  if (!isDamaged(failure)) return false;
  if (readNumber(database, 'SELECT count(*) FROM sqlite_schema') !== null) return true;
  if (isOfOtherRelease(database)) return false;
  putAside(database);
  console.error('The journal was damaged, and a new one begins', failure);
  return true;
}

/** The journal itself goes last: cut off before that, the next start finds it and goes on under the same name. */
function putAside(database: string): void {
  let aside = `${database}.damaged`;
  for (let number = 2; holdsSomething(aside); number += 1) aside = `${database}.damaged-${number}`;
  removeFile(aside);
  for (const companion of COMPANIONS) {
    if (existsSync(database + companion)) moveFile(database + companion, aside + companion);
  }
  moveFile(database, aside);
}

/** An empty one with nothing beside it makes room: without room on the drive, each start would leave another. */
function holdsSomething(aside: string): boolean {
  const size = statSync(aside, { throwIfNoEntry: false })?.size;
  return size !== undefined && (size > 0 || COMPANIONS.some((companion) => existsSync(aside + companion)));
}

/** The release that wrote it can go on with it, and may be the one that an update has just replaced. */
function isOfOtherRelease(database: string): boolean {
  const version = readNumber(database, 'PRAGMA user_version') ?? 0;
  return version > 0 && version !== SCHEMA_VERSION;
}

/** Null when the database is too damaged to tell. */
function readNumber(database: string, question: string): number | null {
  const journal = new BetterSqlite3(database, { fileMustExist: true });
  try {
    return Number(journal.prepare(question).pluck().get());
  } catch (error) {
    if (isDamaged(error)) return null;
    throw error;
  } finally {
    journal.close();
  }
}

type PutAside = { name: string; at: number };

/** The damaged journal that was put aside last, and when; undefined without one. An emptied one holds nothing. */
export function lastPutAside(database: string): PutAside | undefined {
  const folder = dirname(database);
  return readdirSync(folder)
    .filter((name) => name.startsWith(basename(database)) && /\.damaged(-\d+)?$/.test(name))
    .map((name) => ({ name, ...statSync(join(folder, name)) }))
    .filter(({ size }) => size > 0)
    .map(({ name, ctimeMs }) => ({ name, at: ctimeMs }))
    .toSorted((a, b) => b.at - a.at)[0];
}

import { dirname, resolve } from 'node:path';
import type { Journal } from './database';
import { getAllowReimport } from './settings';

/** Files that are gone may stay until then: a folder that doesn't answer holds its lists all the same. */
const MAX_KNOWN_LISTS = 10_000;

export type KnownFile = { path: string; fingerprint: string };

/**
 * The saved Trades lists that need no further look, by path: each with the fingerprint that it had then. While deleted
 * trades may come back, any list can bring some, but for those that the trader didn't want.
 */
export function readKnownLists(journal: Journal): Map<string, string> {
  return new Map(
    journal
      .prepare<[number], [path: string, fingerprint: string]>(
        'SELECT path, fingerprint FROM known_lists WHERE unwanted OR NOT ?',
      )
      .raw()
      .all(Number(getAllowReimport(journal))),
  );
}

export function rememberList(journal: Journal, { path, fingerprint }: KnownFile, unwanted = false): void {
  journal
    .prepare(`INSERT INTO known_lists (path, fingerprint, unwanted) VALUES (?, ?, ?)
      ON CONFLICT (path) DO UPDATE SET fingerprint = excluded.fingerprint, unwanted = excluded.unwanted`)
    .run(path, fingerprint, Number(unwanted));
  journal.prepare('DELETE FROM known_lists WHERE id <= (SELECT max(id) FROM known_lists) - ?').run(MAX_KNOWN_LISTS);
}

/** Forgets the lists of all other folders: one that is watched again later starts afresh. */
export function forgetListsOutside(journal: Journal, folders: readonly string[]): void {
  const kept = new Set(folders.map((folder) => resolve(folder)));
  const paths = journal.prepare<[], string>('SELECT path FROM known_lists').pluck().all();
  const gone = paths.filter((path) => !kept.has(dirname(path)));
  if (gone.length === 0) return;
  journal.prepare('DELETE FROM known_lists WHERE path IN (SELECT value FROM json_each(?))').run(JSON.stringify(gone));
}

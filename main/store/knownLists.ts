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
        'SELECT path, fingerprint FROM known_lists WHERE NOT unreadable AND (unwanted OR NOT ?)',
      )
      .raw()
      .all(Number(getAllowReimport(journal))),
  );
}

/** Whether the trader was told that the list, as it is, can't be read. A newer program may read it all the same. */
export function isToldUnreadable(journal: Journal, { path, fingerprint }: KnownFile): boolean {
  return (
    journal
      .prepare('SELECT 1 FROM known_lists WHERE path = ? AND fingerprint = ? AND unreadable')
      .get(path, fingerprint) !== undefined
  );
}

export function rememberList(
  journal: Journal,
  { path, fingerprint }: KnownFile,
  as: 'imported' | 'unwanted' | 'unreadable' = 'imported',
): void {
  journal
    .prepare(`INSERT INTO known_lists (path, fingerprint, unwanted, unreadable) VALUES (?, ?, ?, ?)
      ON CONFLICT (path) DO UPDATE SET fingerprint = excluded.fingerprint, unwanted = excluded.unwanted,
        unreadable = excluded.unreadable`)
    .run(path, fingerprint, Number(as === 'unwanted'), Number(as === 'unreadable'));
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

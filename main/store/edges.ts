/*
 * Keeps the trader's saved edges in the journal: each has a name, a place in the list and a filter
 * stored as JSON. Changes come in as commands, and names are checked before anything is written.
 * Reading is lenient where writing is strict: a refused change throws an EdgeError, but a stored
 * filter that isn't valid is read as an empty one.
 */
import { type Edge, type EdgeCommand, type EdgeFilter, emptyEdgeFilter, isEdgeFilter } from '../../shared/edge/edges';
import { tagNameProblem } from '../../shared/trades/tags';
import { parseJson } from '../../shared/values/parseJson';
import type { Journal } from './database';

/** A refused change of the saved edges; the message is for the trader. */
export class EdgeError extends Error {
  override name = 'EdgeError';
}

export function listEdges(journal: Journal): Edge[] {
  return journal
    .prepare<[], { id: number; name: string; filterText: string }>(
      'SELECT id, name, filter_json AS filterText FROM edges ORDER BY position, id',
    )
    .all()
    .map(({ id, name, filterText }) => ({ id, name, filter: readFilter(filterText) }));
}

export function applyEdgeCommand(journal: Journal, command: EdgeCommand): void {
  switch (command.type) {
    case 'add':
      // Without any edges, max() is null and the first one gets position 1. Gaps from deleted
      // edges aren't filled.
      journal
        .prepare(
          `INSERT INTO edges (name, filter_json, position)
           SELECT ?, ?, coalesce(max(position), 0) + 1 FROM edges`,
        )
        .run(checkName(journal, command.name), JSON.stringify(emptyEdgeFilter()));
      return;
    case 'rename':
      // An UPDATE that finds no row succeeds without a word, so a missing edge has to be noticed
      // here.
      requireEdge(journal, command.id);
      journal
        .prepare('UPDATE edges SET name = ? WHERE id = ?')
        .run(checkName(journal, command.name, command.id), command.id);
      return;
    case 'setFilter':
      requireEdge(journal, command.id);
      journal.prepare('UPDATE edges SET filter_json = ? WHERE id = ?').run(JSON.stringify(command.filter), command.id);
      return;
    case 'delete':
      // An edge that is already gone is no error.
      journal.prepare('DELETE FROM edges WHERE id = ?').run(command.id);
      return;
  }
}

function requireEdge(journal: Journal, id: number): void {
  if (!journal.prepare('SELECT 1 FROM edges WHERE id = ?').get(id)) throw new EdgeError('That edge no longer exists.');
}

function checkName(journal: Journal, name: string, exceptId?: number): string {
  const problem = tagNameProblem(name);
  if (problem) throw new EdgeError(problem);
  const trimmed = name.trim();
  // For a new edge the id is null, and `IS NOT` then lets every row count; with `<>` no row would
  // ever match. NOCASE only folds the letters A to Z, so “É” and “é” are different names.
  const taken = journal
    .prepare('SELECT 1 FROM edges WHERE name = ? COLLATE NOCASE AND id IS NOT ?')
    .get(trimmed, exceptId ?? null);
  if (taken) throw new EdgeError(`There is already an edge called “${trimmed}”.`);
  return trimmed;
}

function readFilter(text: string): EdgeFilter {
  const filter = parseJson(text);
  return isEdgeFilter(filter) ? filter : emptyEdgeFilter();
}

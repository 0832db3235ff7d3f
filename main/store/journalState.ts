import type { Journal } from './database';

/**
 * A text that differs after every change of the journal's rows, whether made here or by another program, and when a
 * restore has put another journal in its place.
 */
export function journalState(journal: Journal): string {
  const own = journal.prepare("SELECT connection_id() || ' ' || total_changes()").pluck().get();
  return `${own} ${journal.pragma('data_version', { simple: true })}`;
}

import type { Journal } from './database';

/**
 * A text that differs after every change of the journal's rows, whether made here or by another program, and when a
 * restore has put another journal in its place.
 */
export function journalState(journal: Journal): string {
  const changes = journal.prepare('SELECT total_changes()').pluck().get();
  return `${connectionId(journal)} ${changes} ${journal.pragma('data_version', { simple: true })}`;
}

/** Another text once a restore has put another journal in its place. */
export function connectionId(journal: Journal): unknown {
  return journal.prepare('SELECT connection_id()').pluck().get();
}

/** Tells whether the journal is still the one it is now: after a restore its ids may stand for other trades. */
export function sameJournal(journal: Journal): () => boolean {
  const id = connectionId(journal);
  return () => connectionId(journal) === id;
}

import type { Journal } from '../database';

/** Whether the journal holds trades, even deleted ones. */
export function hasTrades(journal: Journal): boolean {
  return journal.prepare('SELECT 1 FROM trades LIMIT 1').get() !== undefined;
}

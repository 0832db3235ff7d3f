import type { Journal } from './database';

/**
 * Runs the work as one transaction: all of it is kept, or nothing when it throws.
 * Inside an open transaction it is a step of that one, which must fail with it. A savepoint would take it back alone, but
 * SQLite goes through all that it has noted of changed trades at each of them.
 */
export function inTransaction<Result>(journal: Journal, work: () => Result): Result {
  return journal.inTransaction ? work() : journal.transaction(work)();
}

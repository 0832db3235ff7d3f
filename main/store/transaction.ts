import type { Journal } from './database';

/**
 * Runs the work as one transaction: all of it is kept, or nothing when it throws.
 * Inside an open transaction it sets a savepoint instead, so that the steps of an import commit together.
 */
export function inTransaction<Result>(journal: Journal, work: () => Result): Result {
  return journal.transaction(work)();
}

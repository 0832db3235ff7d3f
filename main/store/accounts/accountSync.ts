import type { Journal } from '../database';

/**
 * Gives every account named on a trade its row, and bins live trades that sit in a deleted account with it.
 * Runs inside the caller's transaction.
 */
export function syncAccounts(journal: Journal, now = new Date()): void {
  if (hasNewAccount(journal)) {
    // All trades are read, which takes longer by way of an index.
    journal
      .prepare(`INSERT INTO accounts (name, display_name, is_sim, created_at)
        SELECT account, account, MAX(is_sim = 1), ? FROM trades NOT INDEXED
        WHERE account NOT IN (SELECT name FROM accounts) GROUP BY account`)
      .run(now.toISOString());
  }
  // One account at a time: usually none is deleted, and a single statement would still read every trade.
  const deletedAccounts = journal
    .prepare<[], { name: string; deleted_at: string }>(
      'SELECT name, deleted_at FROM accounts WHERE deleted_at IS NOT NULL',
    )
    .all();
  const binTrades = journal.prepare(
    'UPDATE trades SET deleted_at = ?, deleted_with_account = 1 WHERE account = ? AND deleted_at IS NULL',
  );
  for (const account of deletedAccounts) binTrades.run(account.deleted_at, account.name);
}

/** Goes along the index from one account's name to the next, however many trades each has. */
function hasNewAccount(journal: Journal): boolean {
  const found = journal
    .prepare(`WITH RECURSIVE names (name) AS (
        SELECT min(account) FROM trades
        UNION ALL SELECT (SELECT min(account) FROM trades WHERE account > name) FROM names WHERE name IS NOT NULL
      )
      SELECT 1 FROM names WHERE name NOT IN (SELECT name FROM accounts)`)
    .get();
  return found !== undefined;
}

import type { Journal } from './database';

/**
 * Gives every account named on a trade its row, and bins live trades that sit in a deleted account with it.
 * Runs inside the caller's transaction.
 */
export function syncAccounts(journal: Journal, now = new Date()): void {
  journal
    .prepare(`INSERT INTO accounts (name, display_name, is_sim, created_at)
      SELECT account, account, MAX(is_sim = 1), ? FROM trades
      WHERE account NOT IN (SELECT name FROM accounts) GROUP BY account`)
    .run(now.toISOString());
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

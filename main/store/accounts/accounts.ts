import { type Account, type DeletedAccount, MAX_ACCOUNT_NAME_LENGTH } from '../../../shared/accounts/accounts';
import { type PropRules, readPropRules } from '../../../shared/prop/propRules';
import { roundCents } from '../../../shared/values/money';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../database';
import { keepPropReport, removePropReports } from '../propReports';
import { getKeepPropReports } from '../settings';
import { applyNoteTags } from '../tags/noteTags';
import { purgeTrades } from '../trades/deletedTrades';
import { inTransaction } from '../transaction';

/** A refused change of an account; the message is for the trader. */
export class AccountError extends Error {
  override name = 'AccountError';
}

type AccountRow = {
  name: string;
  displayName: string;
  initialBalance: number;
  isSim: number;
  propText: string | null;
  trades: number;
  netPnl: number;
};

/** The live accounts by display name, with the balance that their live trades leave. */
export function listAccounts(journal: Journal): Account[] {
  // The plus hides the deletions' index, which leads to nearly every row: that of the results answers by itself.
  return journal
    .prepare<[], AccountRow>(
      `SELECT name, display_name AS displayName, initial_balance AS initialBalance, accounts.is_sim AS isSim,
         prop_json AS propText, coalesce(trades, 0) AS trades, coalesce(net, 0) AS netPnl
       FROM accounts LEFT JOIN (
         SELECT account, count(*) AS trades,
           sum(gross_pnl - coalesce(commission_override, rate_commission, commission)) AS net
         FROM trades WHERE +deleted_at IS NULL GROUP BY account
       ) ON account = name
       WHERE deleted_at IS NULL ORDER BY display_name COLLATE NOCASE, name`,
    )
    .all()
    .map(({ name, displayName, initialBalance, isSim, propText, trades, netPnl }) => ({
      name,
      displayName,
      initialBalance,
      isSim: isSim === 1,
      trades,
      balance: roundCents(initialBalance + netPnl),
      prop: readProp(propText),
    }));
}

export function addAccount(journal: Journal, name: string, now = new Date()): void {
  const trimmed = checkName(journal, name);
  if (journal.prepare('SELECT 1 FROM accounts WHERE name = ?').get(trimmed)) {
    throw new AccountError(`“${trimmed}” is in Settings → Deleted. Restore it from there.`);
  }
  journal
    .prepare('INSERT INTO accounts (name, display_name, is_sim, created_at) VALUES (?, ?, 0, ?)')
    .run(trimmed, trimmed, now.toISOString());
}

export function renameAccount(journal: Journal, name: string, displayName: string): void {
  requireAccount(journal, name);
  journal
    .prepare('UPDATE accounts SET display_name = ? WHERE name = ?')
    .run(checkName(journal, displayName, name), name);
}

export function setInitialBalance(journal: Journal, name: string, amount: number): void {
  requireAccount(journal, name);
  journal.prepare('UPDATE accounts SET initial_balance = ? WHERE name = ?').run(roundCents(amount), name);
}

export function setAccountSim(journal: Journal, name: string, isSim: boolean): void {
  requireAccount(journal, name);
  journal.prepare('UPDATE accounts SET is_sim = ? WHERE name = ?').run(Number(isSim), name);
}

export function setAccountProp(journal: Journal, name: string, rules: PropRules | null): void {
  requireAccount(journal, name);
  journal.prepare('UPDATE accounts SET prop_json = ? WHERE name = ?').run(rules && JSON.stringify(rules), name);
}

/** Moves the account and its live trades to the Deleted bin; answers how many trades went with it. */
export function deleteAccount(journal: Journal, name: string, now = new Date()): number {
  requireAccount(journal, name);
  return inTransaction(journal, () => {
    if (getKeepPropReports(journal)) keepPropReport(journal, name, now);
    const deletedAt = now.toISOString();
    journal.prepare('UPDATE accounts SET deleted_at = ? WHERE name = ?').run(deletedAt, name);
    return journal
      .prepare('UPDATE trades SET deleted_at = ?, deleted_with_account = 1 WHERE account = ? AND deleted_at IS NULL')
      .run(deletedAt, name).changes;
  });
}

export function listDeletedAccounts(journal: Journal): DeletedAccount[] {
  return journal
    .prepare<[], DeletedAccount>(
      `SELECT name, display_name AS displayName, deleted_at AS deletedAt,
         (SELECT count(*) FROM trades WHERE account = accounts.name AND deleted_with_account = 1) AS trades
       FROM accounts WHERE deleted_at IS NOT NULL ORDER BY deleted_at DESC, name`,
    )
    .all();
}

/** Brings deleted accounts back with the trades that were deleted with them. */
export function restoreAccounts(journal: Journal, names: readonly string[]): void {
  inTransaction(journal, () => {
    for (const name of names) {
      const deletedAt = deletionOf(journal, name);
      if (deletedAt === undefined) continue;
      const importedMeanwhile = journal
        .prepare<[string, string], number>(
          'SELECT id FROM trades WHERE account = ? AND deleted_with_account = 1 AND imported_at > ? ORDER BY id',
        )
        .pluck()
        .all(name, deletedAt);
      journal
        .prepare(
          `UPDATE trades SET deleted_at = NULL, deleted_with_account = 0
           WHERE account = ? AND deleted_with_account = 1`,
        )
        .run(name);
      journal.prepare('UPDATE accounts SET deleted_at = NULL WHERE name = ?').run(name);
      // A report of an earlier deletion is all that is left of the trades it tells of.
      removePropReports(journal, [{ name, removedAt: deletedAt }]);
      // Imports leave the order notes of a deleted account's trades unread.
      applyNoteTags(journal, importedMeanwhile);
    }
  });
}

/**
 * Removes deleted accounts for good with the trades that were deleted with them. Answers the file names of their
 * screenshots, for the caller to delete.
 */
export function purgeAccounts(journal: Journal, names: readonly string[]): string[] {
  return names.flatMap((name) =>
    inTransaction(journal, () => {
      if (deletionOf(journal, name) === undefined) return [];
      const trades = journal
        .prepare<[string], number>('SELECT id FROM trades WHERE account = ? AND deleted_with_account = 1')
        .pluck()
        .all(name);
      const files = purgeTrades(journal, trades);
      journal.prepare('DELETE FROM accounts WHERE name = ?').run(name);
      return files;
    }),
  );
}

function deletionOf(journal: Journal, name: string): string | undefined {
  return journal
    .prepare<[string], string>('SELECT deleted_at FROM accounts WHERE name = ? AND deleted_at IS NOT NULL')
    .pluck()
    .get(name);
}

function requireAccount(journal: Journal, name: string): void {
  if (!journal.prepare('SELECT 1 FROM accounts WHERE name = ? AND deleted_at IS NULL').get(name)) {
    throw new AccountError('That account no longer exists.');
  }
}

/** The name trimmed; refused when another live account has it as its name or display name. */
function checkName(journal: Journal, name: string, except?: string): string {
  const trimmed = name.trim();
  if (trimmed === '') throw new AccountError('Enter a name.');
  if (trimmed.length > MAX_ACCOUNT_NAME_LENGTH) {
    throw new AccountError(`Keep names to ${MAX_ACCOUNT_NAME_LENGTH} characters or fewer.`);
  }
  const taken = journal
    .prepare(
      `SELECT 1 FROM accounts
       WHERE deleted_at IS NULL AND name IS NOT ?
         AND (display_name = ? COLLATE NOCASE OR name = ? COLLATE NOCASE)`,
    )
    .get(except ?? null, trimmed, trimmed);
  if (taken) throw new AccountError(`There is already an account called “${trimmed}”.`);
  return trimmed;
}

function readProp(text: string | null): PropRules | null {
  return (text !== null && readPropRules(parseJson(text))) || null;
}

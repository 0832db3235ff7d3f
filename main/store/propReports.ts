/*
 * Stores a prop account's rules and trades as JSON in prop_reports, so that they can still be read
 * once the account is gone. keepPropReport therefore has to run while the account and its trades
 * are still in their tables. Afterwards name and removal time together identify a report, both for
 * reading and for removing it.
 */
import { isPropTrade, type PropRemoval, type PropReport, propTradeOf } from '../../shared/accounts/accounts';
import { readPropRules } from '../../shared/prop/propRules';
import { parseJson } from '../../shared/values/parseJson';
import type { Journal } from './database';
import { getTrades } from './trades/trades';
import { inTransaction } from './transaction';

/** Keeps the rules and figures of a prop account that is about to be deleted; other accounts have no report. */
export function keepPropReport(journal: Journal, name: string, now = new Date()): void {
  const account = journal
    .prepare<[string], { displayName: string; rulesText: string | null }>(
      'SELECT display_name AS displayName, prop_json AS rulesText FROM accounts WHERE name = ?',
    )
    .get(name);
  // Undefined for an unknown account, for one without rules and for rules that can't be read;
  // nothing is written then.
  const rules = account?.rulesText ? readPropRules(parseJson(account.rulesText)) : undefined;
  if (!account || !rules) return;
  // Trades in the bin don't count towards the report. The id settles the order of trades entered
  // at the same time.
  const ids = journal
    .prepare<[string], number>(
      'SELECT id FROM trades WHERE account = ? AND deleted_at IS NULL ORDER BY entry_time DESC, id DESC',
    )
    .pluck()
    .all(name);
  const trades = getTrades(journal, ids).map(propTradeOf);
  journal
    .prepare(
      `INSERT OR REPLACE INTO prop_reports (name, display_name, rules_json, trades_json, removed_at)
       VALUES (?, ?, ?, ?, ?)`,
    )
    .run(name, account.displayName, JSON.stringify(rules), JSON.stringify(trades), now.toISOString());
}

/** Which reports there are, newest first. */
export function listPropRemovals(journal: Journal): PropRemoval[] {
  // The times are ISO text in UTC, so sorting them as text sorts them by time.
  return journal
    .prepare<[], PropRemoval>('SELECT name, removed_at AS removedAt FROM prop_reports ORDER BY removed_at DESC, name')
    .all();
}

/** The kept reports or those asked for, newest first, without those that can't be read. */
export function listPropReports(journal: Journal, removals?: readonly PropRemoval[]): PropReport[] {
  // Without removals the parameter is null and every row matches. An empty list becomes "[]",
  // which matches none.
  return journal
    .prepare<
      { removals: string | null },
      { name: string; displayName: string; rulesText: string; tradesText: string; removedAt: string }
    >(
      `SELECT name, display_name AS displayName, rules_json AS rulesText, trades_json AS tradesText,
         removed_at AS removedAt
       FROM prop_reports
       WHERE @removals IS NULL
         OR (name, removed_at) IN (SELECT value ->> 'name', value ->> 'removedAt' FROM json_each(@removals))
       ORDER BY removed_at DESC, name`,
    )
    .all({ removals: removals ? JSON.stringify(removals) : null })
    .flatMap(({ name, displayName, rulesText, tradesText, removedAt }) => {
      const rules = readPropRules(parseJson(rulesText));
      const trades = parseJson(tradesText);
      // Unreadable rules or a trades text that is no array drop the whole report, while a single
      // entry that fails isPropTrade is left out on its own.
      if (!rules || !Array.isArray(trades)) return [];
      return [{ name, displayName, rules, trades: trades.filter(isPropTrade), removedAt }];
    });
}

export function removePropReports(journal: Journal, removals: readonly PropRemoval[]): void {
  inTransaction(journal, () => {
    const remove = journal.prepare('DELETE FROM prop_reports WHERE name = ? AND removed_at = ?');
    // The time has to match too, so a report kept later under the same name stays.
    for (const { name, removedAt } of removals) remove.run(name, removedAt);
  });
}

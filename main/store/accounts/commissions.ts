import {
  type CommissionChange,
  type CommissionFix,
  type CommissionPlan,
  type CommissionSettings,
  rateCommission,
  rateIn,
} from '../../../shared/accounts/commissions';
import { roundCents } from '../../../shared/values/money';
import type { Journal } from '../database';
import { inTransaction } from '../transaction';

type CommissionRow = {
  id: number;
  account: string;
  accountName: string;
  symbol: string;
  quantity: number;
  importedCommission: number;
  rateCommission: number | null;
  /** Typed by the trader; it always stands. */
  typedCommission: number | null;
};

const SELECT = `SELECT id, account, symbol, quantity, commission AS importedCommission,
  rate_commission AS rateCommission, commission_override AS typedCommission,
  (SELECT display_name FROM accounts WHERE name = account) AS accountName FROM trades`;

/** What the commissions of all trades would become under the settings. */
export function planRecompute(journal: Journal, settings: CommissionSettings): CommissionPlan {
  const rows = journal.prepare<[], CommissionRow>(`${SELECT} WHERE deleted_at IS NULL ORDER BY id`).all();
  return plan(rows, (row) => rateCommission(row, settings));
}

/** What the commissions would become under the rates that were really paid in a time. */
export function planFix(journal: Journal, { account, from, to, rates }: CommissionFix): CommissionPlan {
  const [first, last] = from <= to ? [from, to] : [to, from];
  const rows = journal
    .prepare<[string, string], CommissionRow>(
      `${SELECT} WHERE deleted_at IS NULL AND substr(entry_time, 1, 10) BETWEEN ? AND ? ORDER BY id`,
    )
    .all(first, last);
  return plan(rows, (row) => {
    const rate = account === null || row.account === account ? rateIn(rates, row.symbol) : undefined;
    return rate === undefined ? undefined : roundCents(rate * row.quantity);
  });
}

export function applyCommissionChanges(journal: Journal, changes: readonly CommissionChange[]): void {
  inTransaction(journal, () => {
    const store = journal.prepare('UPDATE trades SET rate_commission = ? WHERE id = ? AND commission_override IS NULL');
    for (const change of changes) store.run(change.rateCommission, change.id);
  });
}

/** The accounts and symbols of the live trades, for the rates table. */
export function commissionChoices(journal: Journal): { accounts: string[]; symbols: string[] } {
  // The plus hides the deletions' index, as in the list of accounts.
  const distinct = (column: 'account' | 'symbol') =>
    journal
      .prepare<[], string>(`SELECT DISTINCT ${column} FROM trades WHERE +deleted_at IS NULL ORDER BY ${column}`)
      .pluck()
      .all();
  return { accounts: distinct('account'), symbols: distinct('symbol') };
}

/** `next` answers a trade's new rate commission, null for none, or undefined for a trade out of the plan's scope. */
function plan(rows: readonly CommissionRow[], next: (row: CommissionRow) => number | null | undefined): CommissionPlan {
  const changes: CommissionChange[] = [];
  const accounts = new Set<string>();
  let editedKept = 0;
  for (const row of rows) {
    const value = next(row);
    if (value === undefined) continue;
    if (row.typedCommission !== null) {
      editedKept += 1;
    } else if (value !== row.rateCommission) {
      accounts.add(row.accountName);
      changes.push({
        id: row.id,
        before: row.rateCommission ?? row.importedCommission,
        after: value ?? row.importedCommission,
        rateCommission: value,
      });
    }
  }
  return {
    changes,
    accounts: [...accounts],
    editedKept,
    totalBefore: roundCents(changes.reduce((sum, change) => sum + change.before, 0)),
    totalAfter: roundCents(changes.reduce((sum, change) => sum + change.after, 0)),
  };
}

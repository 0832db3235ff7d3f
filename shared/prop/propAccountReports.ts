import type { Account, PropReport, PropTrade } from '../accounts/accounts';
import type { StoredTrade } from '../trades/trade';
import { formatDay } from '../values/format';
import { groupBy } from '../values/groupBy';
import type { PropRules } from './propRules';
import { type PropStatus, propStatus } from './propStatus';

/** A prop-firm account as every page shows it. */
export type PropAccountReport = {
  name: string;
  displayName: string;
  rules: PropRules;
  trades: readonly PropTrade[];
  /** What was kept of a deleted account; null for a live one, which may bear the same name. */
  kept: PropReport | null;
  status: PropStatus;
};

type PropAccount = Pick<Account, 'name' | 'displayName' | 'prop'>;

/**
 * Live accounts, then what was kept of deleted ones. Replays every trade: work it out once per change of its inputs.
 * Given the `earlier` answer of the same day, an account in which nothing has changed since keeps its report.
 */
export function propAccountReports(
  accounts: readonly PropAccount[],
  kept: readonly PropReport[],
  trades: readonly StoredTrade[],
  today: string,
  earlier: readonly PropAccountReport[] = [],
): PropAccountReport[] {
  return [
    ...liveReports(accounts, trades, today, earlier),
    ...kept.map((report) => earlier.find(({ kept }) => kept === report) ?? keptReport(report, today)),
  ];
}

/** The accounts that have a firm's rules. */
export function liveReports(
  accounts: readonly PropAccount[],
  trades: readonly StoredTrade[],
  today?: string,
  earlier: readonly PropAccountReport[] = [],
): PropAccountReport[] {
  const byAccount = groupBy(trades, ({ account }) => account);
  return accounts.flatMap(({ name, displayName, prop: rules }) => {
    if (!rules) return [];
    const own = byAccount.get(name) ?? [];
    const known = earlier.find((report) => report.kept === null && report.name === name);
    if (
      known &&
      isSameRules(known.rules, rules) &&
      known.displayName === displayName &&
      isSameList(known.trades, own)
    ) {
      return [known];
    }
    return [{ name, displayName, rules, trades: own, kept: null, status: propStatus(rules, own, formatDay, today) }];
  });
}

// The journal hands out new records with every load.
function isSameRules(a: PropRules, b: PropRules): boolean {
  return a === b || JSON.stringify(a) === JSON.stringify(b);
}

function isSameList(a: readonly unknown[], b: readonly unknown[]): boolean {
  return a.length === b.length && a.every((item, place) => item === b[place]);
}

function keptReport(kept: PropReport, today: string): PropAccountReport {
  const { name, displayName, rules, trades } = kept;
  return { name, displayName, rules, trades, kept, status: propStatus(rules, trades, formatDay, today) };
}

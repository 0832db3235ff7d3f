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

/** Live accounts, then what was kept of deleted ones. Replays every trade: work it out once per change of its inputs. */
export function propAccountReports(
  accounts: readonly PropAccount[],
  kept: readonly PropReport[],
  trades: readonly StoredTrade[],
  today: string,
): PropAccountReport[] {
  return [...liveReports(accounts, trades, today), ...kept.map((report) => keptReport(report, today))];
}

/** The accounts that have a firm's rules. */
export function liveReports(
  accounts: readonly PropAccount[],
  trades: readonly StoredTrade[],
  today?: string,
): PropAccountReport[] {
  const byAccount = groupBy(trades, ({ account }) => account);
  return accounts.flatMap(({ name, displayName, prop: rules }) => {
    if (!rules) return [];
    const own = byAccount.get(name) ?? [];
    return [{ name, displayName, rules, trades: own, kept: null, status: propStatus(rules, own, formatDay, today) }];
  });
}

function keptReport(kept: PropReport, today: string): PropAccountReport {
  const { name, displayName, rules, trades } = kept;
  return { name, displayName, rules, trades, kept, status: propStatus(rules, trades, formatDay, today) };
}

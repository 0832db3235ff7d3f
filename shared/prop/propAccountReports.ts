import type { Account, PropReport, PropTrade } from '../accounts/accounts';
import { activeTradingDay } from '../time/tradingDay';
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

/** Live accounts, then what was kept of deleted ones. */
export function propAccountReports(
  accounts: readonly PropAccount[],
  kept: readonly PropReport[],
  trades: readonly StoredTrade[],
  today: string,
): PropAccountReport[] {
  return [
    ...liveReports(accounts, trades, today),
    ...kept.map((report) => {
      const { name, displayName, rules, trades } = report;
      return judged({ name, displayName, rules, trades, kept: report }, today);
    }),
  ];
}

/** The accounts that have a firm's rules. Without `today` their status may tell of the daily room of any day. */
export function liveReports(
  accounts: readonly PropAccount[],
  trades: readonly StoredTrade[],
  today?: string,
): PropAccountReport[] {
  const byAccount = groupBy(trades, ({ account }) => account);
  return accounts.flatMap(({ name, displayName, prop: rules }) =>
    rules ? judged({ name, displayName, rules, trades: byAccount.get(name) ?? [], kept: null }, today) : [],
  );
}

type Judged = { report: PropAccountReport; today: string | undefined; tradingDay: object | null; dates: string };

/**
 * Several pages ask for the same reports, and a report takes a replay of all the account's trades: it is kept until
 * something in it changes. By the account's first trade, so that it goes when the list of trades is replaced.
 */
const known = new WeakMap<PropTrade, Judged>();

function judged(account: Omit<PropAccountReport, 'status'>, today: string | undefined): PropAccountReport {
  const { rules, trades } = account;
  const [first] = trades;
  const tradingDay = activeTradingDay();
  // Written differently in every format, like the days in the status.
  const dates = formatDay('2001-02-03');
  const earlier = first && known.get(first);
  if (
    earlier &&
    (today === undefined || earlier.today === today) &&
    earlier.tradingDay === tradingDay &&
    earlier.dates === dates &&
    isSameAccount(earlier.report, account)
  ) {
    return earlier.report;
  }
  const report = { ...account, status: propStatus(rules, trades, formatDay, today) };
  if (first) known.set(first, { report, today, tradingDay, dates });
  return report;
}

function isSameAccount(a: PropAccountReport, b: Omit<PropAccountReport, 'status'>): boolean {
  return (
    a.name === b.name &&
    a.displayName === b.displayName &&
    a.kept === b.kept &&
    // The journal hands out new records with every load.
    JSON.stringify(a.rules) === JSON.stringify(b.rules) &&
    a.trades.length === b.trades.length &&
    a.trades.every((trade, place) => trade === b.trades[place])
  );
}

import type { Account } from '../accounts/accounts';
import { tradingDayOf } from '../time/tradingDay';
import type { StoredTrade } from '../trades/trade';
import { hasContractLimit } from './contractLimit';
import { liveReports } from './propAccountReports';
import { chosenAccounts } from './propHealth';

/** How well a month kept the firms' limits, over all accounts that traded in it. */
export type MonthCompliance = {
  accounts: number;
  /** Each account's own, so that a day on which two accounts traded counts twice. */
  days: number;
  /** Days that lost the daily limit. */
  limitDays: number;
  hasDailyLimit: boolean;
  trades: number;
  contractBreaches: number;
  hasContractLimit: boolean;
};

/**
 * Answers for any month (YYYY-MM), null when none of the chosen accounts traded in it. The accounts are replayed once,
 * here: keep the answer until the accounts, the trades or the choice change.
 */
export function monthCompliance(
  accounts: readonly Account[],
  trades: readonly StoredTrade[],
  chosen: readonly string[],
): (month: string) => MonthCompliance | null {
  const reports = liveReports(chosenAccounts(accounts, chosen), trades);
  const breaches = reports.map(({ status }) => status.contractBreaches.map(({ entryTime }) => tradingDayOf(entryTime)));

  return (month) => {
    const total = {
      accounts: 0,
      days: 0,
      limitDays: 0,
      hasDailyLimit: false,
      trades: 0,
      contractBreaches: 0,
      hasContractLimit: false,
    };
    for (const [place, { rules, status }] of reports.entries()) {
      const days = status.days.filter(({ day }) => day.startsWith(month));
      if (days.length === 0) continue;
      total.accounts += 1;
      total.days += days.length;
      for (const day of days) total.trades += day.trades;
      total.limitDays += status.dailyLimitDays.filter(({ day }) => day.startsWith(month)).length;
      total.contractBreaches += breaches[place]?.filter((day) => day.startsWith(month)).length ?? 0;
      total.hasDailyLimit ||= rules.dailyLossLimit !== null;
      total.hasContractLimit ||= hasContractLimit(rules);
    }
    return total.days > 0 ? total : null;
  };
}

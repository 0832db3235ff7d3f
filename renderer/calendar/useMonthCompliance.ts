import { useMemo } from 'react';
import type { Account } from '../../shared/accounts/accounts';
import { type MonthCompliance, monthCompliance } from '../../shared/prop/monthCompliance';
import type { StoredTrade } from '../../shared/trades/trade';

/** How well the month kept the limits of the chosen prop accounts; null when none traded in it. */
export function useMonthCompliance(
  accounts: readonly Account[],
  trades: readonly StoredTrade[] | null,
  chosen: readonly string[],
  month: string,
): MonthCompliance | null {
  // Replays every account over the whole journal, and so not once a month.
  const complianceOf = useMemo(() => trades && monthCompliance(accounts, trades, chosen), [accounts, trades, chosen]);
  return useMemo(() => complianceOf?.(month) ?? null, [complianceOf, month]);
}

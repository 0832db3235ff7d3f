import { useMemo } from 'react';
import { startingBalance } from '../../shared/accounts/startingBalance';
import type { StoredTrade } from '../../shared/trades/trade';
import { useAccounts } from '../journal/useAccounts';

/** What the accounts of the trades began with, together; null when the trader hasn't said it, undefined until it is read. */
export function useStartingBalance(trades: readonly StoredTrade[]): number | null | undefined {
  const accounts = useAccounts();
  return useMemo(() => (accounts ? startingBalance(accounts, trades).start || null : undefined), [accounts, trades]);
}

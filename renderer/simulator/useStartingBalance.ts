import { useMemo } from 'react';
import { heldAccounts, startHeld } from '../../shared/accounts/heldAccounts';
import type { StoredTrade } from '../../shared/trades/trade';
import { useAccounts } from '../journal/useAccounts';

/** What the accounts of the trades began with; null when the trader hasn't said it, undefined until it is read. */
export function useStartingBalance(
  trades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
): number | null | undefined {
  const accounts = useAccounts();
  return useMemo(
    () => (accounts ? startHeld(heldAccounts(accounts, trades, allTrades)) : undefined),
    [accounts, trades, allTrades],
  );
}

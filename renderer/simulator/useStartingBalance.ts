import { useMemo } from 'react';
import { type HeldAccount, heldAccounts, startHeld } from '../../shared/accounts/heldAccounts';
import type { StoredTrade } from '../../shared/trades/trade';
import { useAccounts } from '../journal/useAccounts';

/** The accounts of the trades; null until they are read. */
export function useHeldAccounts(
  trades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
): readonly HeldAccount[] | null {
  const accounts = useAccounts();
  return useMemo(() => accounts && heldAccounts(accounts, trades, allTrades), [accounts, trades, allTrades]);
}

/** What the accounts of the trades began with; null when the trader hasn't said it, undefined until it is read. */
export function useStartingBalance(
  trades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
): number | null | undefined {
  const held = useHeldAccounts(trades, allTrades);
  return useMemo(() => (held ? startHeld(held) : undefined), [held]);
}

import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import { startingBalance } from '../../shared/accounts/startingBalance';
import type { StoredTrade } from '../../shared/trades/trade';
import { useLoaded } from '../kit/useLoaded';

/** What the accounts of the trades began with, together; null until it is read and when the trader hasn't said it. */
export function useStartingBalance(trades: readonly StoredTrade[]): number | null {
  const accounts = useLoaded(kestrune.getCommissionSetup, []).value?.accounts;
  return useMemo(() => startingBalance(accounts ?? [], trades).start || null, [accounts, trades]);
}

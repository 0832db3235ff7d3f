import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import { startingBalance } from '../../shared/accounts/startingBalance';
import type { StoredTrade } from '../../shared/trades/trade';
import { useLoaded } from '../kit/background/useLoaded';

/** What the accounts of the trades began with, together; null when the trader hasn't said it, undefined until it is read. */
export function useStartingBalance(trades: readonly StoredTrade[]): number | null | undefined {
  const { value, failed } = useLoaded(kestrune.getCommissionSetup, []);
  return useMemo(() => {
    if (!value) return failed ? null : undefined;
    return startingBalance(value.accounts, trades).start || null;
  }, [value, failed, trades]);
}

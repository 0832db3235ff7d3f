import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import type { Account } from '../../shared/accounts/accounts';
import { type PropAccountReport, propAccountReports } from '../../shared/prop/propAccountReports';
import type { StoredTrade } from '../../shared/trades/trade';
import { useLoaded } from '../kit/background/useLoaded';
import { readKeptReports } from './keptReports';

type PropReports = {
  /** Every account of the journal; null until known. */
  accounts: readonly Account[] | null;
  /** Live prop accounts, then the kept reports of deleted ones. */
  reports: readonly PropAccountReport[];
  failed: boolean;
  reload: () => void;
};

const NONE: readonly PropAccountReport[] = [];

export function usePropReports(trades: readonly StoredTrade[], today: string): PropReports {
  // The reports come first: their list is short, and leads to further requests.
  const { value, failed, reload } = useLoaded(
    () => Promise.all([readKeptReports(), kestrune.getCommissionSetup()]),
    [],
  );
  const reports = useMemo(() => {
    if (!value) return NONE;
    const [kept, { accounts }] = value;
    return propAccountReports(accounts, kept, trades, today);
  }, [value, trades, today]);
  return { accounts: value?.[1].accounts ?? null, reports, failed, reload };
}

import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import { propAccountReports } from '../../shared/prop/propAccountReports';
import type { StoredTrade } from '../../shared/trades/trade';
import type { PageProps } from '../journal/pageProps';
import { useLoaded } from '../kit/useLoaded';
import { NoPropAccounts } from './NoPropAccounts';

type PropAccountsProps = PageProps & { allTrades: readonly StoredTrade[] };

/** Every account under a firm's rules, judged on all its trades whatever the filter says. */
export function PropAccounts({ allTrades, today, openSettings }: PropAccountsProps) {
  const { value: loaded } = useLoaded(
    async () => Promise.all([kestrune.getCommissionSetup(), kestrune.listPropReports()]),
    [],
  );
  const reports = useMemo(() => {
    if (!loaded) return null;
    const [{ accounts }, kept] = loaded;
    return propAccountReports(accounts, kept, allTrades, today);
  }, [loaded, allTrades, today]);

  if (!reports) return null;
  if (reports.length === 0) return <NoPropAccounts onSetUp={() => openSettings('accounts')} />;
  return null;
}

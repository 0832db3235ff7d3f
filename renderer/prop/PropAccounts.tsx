/*
 * Decides what the prop page shows from the state of `usePropReports`: a message with a retry, the
 * invitation to set up an account, or the page itself. The same `reload` serves the retry and the
 * page's own changes.
 */
import type { StoredTrade } from '../../shared/trades/trade';
import type { PageProps } from '../journal/pageProps';
import { PageNotLoaded } from '../kit/messages/PageNotLoaded';
import { NoPropAccounts } from './NoPropAccounts';
import { PropPage } from './PropPage';
import { usePropReports } from './usePropReports';

type PropAccountsProps = PageProps & { allTrades: readonly StoredTrade[] };

/** Every account under a firm's rules, judged on all its trades whatever the filter says. */
export function PropAccounts({ allTrades, today, openSettings }: PropAccountsProps) {
  const { accounts, reports, failed, reload } = usePropReports(allTrades, today);
  // Null means not loaded yet. Until a failure is known this returns false, which React renders as
  // nothing. Once accounts are there, `failed` is no longer looked at.
  if (accounts === null) {
    return failed && <PageNotLoaded title="Your prop accounts couldn’t be loaded" onRetry={reload} />;
  }
  // Keeps the rule of `PropPage` that it gets at least one report.
  if (reports.length === 0) return <NoPropAccounts onSetUp={() => openSettings('accounts')} />;
  return <PropPage trades={allTrades} accounts={accounts} reports={reports} onReload={reload} />;
}

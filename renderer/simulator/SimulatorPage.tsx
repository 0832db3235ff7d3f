import { FlaskConical } from 'lucide-react';
import { useDeferredValue, useMemo } from 'react';
import { heldAccounts, startHeld } from '../../shared/accounts/heldAccounts';
import type { StoredTrade } from '../../shared/trades/trade';
import { useAccounts } from '../journal/useAccounts';
import { EmptyState } from '../kit/messages/EmptyState';
import { SimulatorView } from './SimulatorView';

type SimulatorPageProps = {
  trades: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
};

/** The trader's own record replayed under other rules, and thrown forward. */
export function SimulatorPage({ trades, allTrades }: SimulatorPageProps) {
  const accounts = useAccounts();
  const record = useMemo(
    () =>
      accounts && {
        trades,
        allTrades,
        accounts,
        accountBalance: startHeld(heldAccounts(accounts, trades, allTrades)),
      },
    [accounts, trades, allTrades],
  );
  // Ten years of trades take a while: they are worked through between clicks, while the page stays as it was.
  const shown = useDeferredValue(record);
  if (!shown) return null;
  if (shown.trades.length === 0) return <EmptyState icon={FlaskConical} title="No trades for these filters yet." />;
  return <SimulatorView {...shown} />;
}

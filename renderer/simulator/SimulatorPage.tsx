import { FlaskConical } from 'lucide-react';
import { useDeferredValue, useMemo } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import { EmptyState } from '../kit/messages/EmptyState';
import { SimulatorView } from './SimulatorView';
import { useStartingBalance } from './useStartingBalance';

type SimulatorPageProps = {
  trades: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
};

/** The trader's own record replayed under other rules, and thrown forward. */
export function SimulatorPage({ trades, allTrades }: SimulatorPageProps) {
  const accountBalance = useStartingBalance(trades, allTrades);
  const record = useMemo(
    () => (accountBalance === undefined ? null : { trades, accountBalance }),
    [trades, accountBalance],
  );
  // Ten years of trades take a while: they are worked through between clicks, while the page stays as it was.
  const shown = useDeferredValue(record);
  if (!shown) return null;
  if (shown.trades.length === 0) return <EmptyState icon={FlaskConical} title="No trades for these filters yet." />;
  return <SimulatorView {...shown} />;
}

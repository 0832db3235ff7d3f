import { FlaskConical } from 'lucide-react';
import { useDeferredValue, useMemo } from 'react';
import type { Account } from '../../shared/accounts/accounts';
import { heldAccounts, startHeld } from '../../shared/accounts/heldAccounts';
import type { StoredTrade } from '../../shared/trades/trade';
import { useAccounts } from '../journal/useAccounts';
import { EmptyState } from '../kit/messages/EmptyState';
import { roomLeft } from './carlo/roomLeft';
import { SimulatorView } from './SimulatorView';

type SimulatorPageProps = {
  trades: readonly StoredTrade[];
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
};

/** The trader's own record replayed under other rules, and thrown forward. */
export function SimulatorPage({ trades, allTrades }: SimulatorPageProps) {
  const accounts = useAccounts();
  const journal = useMemo(() => accounts && { accounts, trades, allTrades }, [accounts, trades, allTrades]);
  // Ten years of trades take a while: they are worked through between clicks, while the page stays as it was.
  const shown = useDeferredValue(journal);
  const record = useMemo(() => shown && recordOf(shown), [shown]);
  if (!record) return null;
  if (record.trades.length === 0) return <EmptyState icon={FlaskConical} title="No trades for these filters yet." />;
  return <SimulatorView {...record} />;
}

function recordOf({ accounts, trades, allTrades }: SimulatorPageProps & { accounts: readonly Account[] }) {
  const held = heldAccounts(accounts, trades, allTrades);
  return { trades, accountBalance: startHeld(held), room: roomLeft(held, allTrades) };
}

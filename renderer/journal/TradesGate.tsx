import { FunnelX, Target, Upload } from 'lucide-react';
import type { ReactNode } from 'react';
import { NEWER_JOURNAL } from '../../shared/trades/newerJournal';
import type { StoredTrade } from '../../shared/trades/trade';
import { Button } from '../kit/buttons/Button';
import { EmptyState } from '../kit/messages/EmptyState';
import { PageNotLoaded } from '../kit/messages/PageNotLoaded';
import { useJournal } from './journal';
import { NO_RISK } from './noRisk';

/** What the page root hands to pages that list trades. */
export type TradeListData = {
  /** The trades that pass the filter, and those still in hand that did; null while they are not yet known. */
  trades: readonly StoredTrade[] | null;
  /** Those alone that pass it, for sums and exports. */
  passing: readonly StoredTrade[] | null;
  /** How many trades the journal holds, 0 while it loads. */
  total: number;
  onClearFilters: () => void;
};

type TradesGateProps = {
  data: TradeListData;
  emptyTitle: string;
  children: (trades: readonly StoredTrade[]) => ReactNode;
};

/** Shows a page's content once there are trades to show, and says why when there are none. */
export function TradesGate({ data, emptyTitle, children }: TradesGateProps) {
  if (data.trades === null) return null;
  if (data.total === 0) return <NoTradesYet title={emptyTitle} />;
  if (data.trades.length === 0) return <NoMatchingTrades onClear={data.onClearFilters} />;
  return children(data.trades);
}

export function NoTradesYet({ title }: { title: string }) {
  return (
    <EmptyState icon={Upload} title={title}>
      Use Data → Import Trades list… to add the trades from Sierra Chart.
    </EmptyState>
  );
}

function NoMatchingTrades({ onClear }: { onClear: () => void }) {
  const clear = (
    <Button kind="primary" onClick={onClear}>
      Clear filters
    </Button>
  );
  return (
    <EmptyState icon={FunnelX} title="No trades match these filters" action={clear}>
      Widen the date range or remove a filter.
    </EmptyState>
  );
}

/** For a page in R that has trades, but none with a risk. */
export function NoResults() {
  return (
    <EmptyState icon={Target} title="No trades with a result for these filters yet.">
      {NO_RISK}
    </EmptyState>
  );
}

/** In place of every page with trades when the first load failed. */
export function TradesNotLoaded({ failure }: { failure: string }) {
  const { reloadJournal } = useJournal();
  return (
    <PageNotLoaded title="Your trades couldn’t be loaded" onRetry={reloadJournal}>
      {failure === NEWER_JOURNAL
        ? 'A newer Kestrune has used this journal. Install that version to see your trades; nothing was changed.'
        : 'Nothing was changed. Try again, or restart the app. If that doesn’t help, restore a backup under Settings → Backup.'}
    </PageNotLoaded>
  );
}

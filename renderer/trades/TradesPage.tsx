import type { PageProps } from '../journal/pageProps';
import { NoTradesYet } from '../journal/TradesGate';
import { TradesView } from './TradesView';

/** Every trade in one table, and any of them in full. */
export function TradesPage({ data, allTrades, filter }: PageProps) {
  if (data.trades === null) return null;
  if (data.total === 0) return <NoTradesYet title="No trades yet" />;
  return <TradesView trades={data.trades} allTrades={allTrades} filter={filter} onClearFilters={data.onClearFilters} />;
}

import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { TradesView } from './TradesView';

/** Every trade in one table, and any of them in full. */
export function TradesPage({ data }: PageProps) {
  return (
    <TradesGate data={data} emptyTitle="No trades yet">
      {(trades) => <TradesView trades={trades} passing={data.passing ?? trades} />}
    </TradesGate>
  );
}

import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { DashboardView } from './DashboardView';

/** The filtered trades in figures, charts and tables, on panes that the trader arranges. */
export function DashboardPage(props: PageProps) {
  return (
    <TradesGate data={props.data} emptyTitle="Your dashboard is empty">
      {(trades) => <DashboardView {...props} trades={trades} />}
    </TradesGate>
  );
}

import { useState } from 'react';
import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { DashboardView } from './DashboardView';

/** The filtered trades in figures, charts and tables, on panes that the trader arranges. */
export function DashboardPage(props: PageProps) {
  // At the start of the program the trader waits for the figures; a later visit shows all at once.
  const [figuresFirst] = useState(props.data.trades === null);
  return (
    <TradesGate data={props.data} emptyTitle="Your dashboard is empty">
      {(trades) => <DashboardView {...props} trades={trades} figuresFirst={figuresFirst} />}
    </TradesGate>
  );
}

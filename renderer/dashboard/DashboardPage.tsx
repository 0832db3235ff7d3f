import { useState } from 'react';
import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { useCommissionSetup } from '../journal/useCommissionSetup';
import { DashboardView } from './DashboardView';

/** The filtered trades in figures, charts and tables, on panes that the trader arranges. */
export function DashboardPage(props: PageProps) {
  // At the start of the program the trader waits for the figures; a later visit shows all at once.
  const [figuresFirst] = useState(props.data.trades === null);
  // Without the starting balances the largest figures would be wrong for a moment.
  const setup = useCommissionSetup(props.allTrades?.length === 0);
  return (
    <TradesGate data={props.data} emptyTitle="Your dashboard is empty">
      {(trades) => setup && <DashboardView {...props} trades={trades} setup={setup} figuresFirst={figuresFirst} />}
    </TradesGate>
  );
}

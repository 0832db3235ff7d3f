import type { PageProps } from '../journal/pageProps';
import { TradesGate } from '../journal/TradesGate';
import { useColumnLayout } from './columnLayout';
import { TradeListPage } from './TradeListPage';

/** Every trade in one table. */
export function TradesPage({ data, dayPopup }: PageProps) {
  const columns = useColumnLayout('trades');
  return (
    <TradesGate data={data} emptyTitle="No trades yet">
      {(trades) => (
        <TradeListPage
          trades={trades}
          rMode={dayPopup.rMode}
          tagGroups={dayPopup.tagGroups}
          columns={columns}
          onTradeUpdated={dayPopup.onTradeUpdated}
        />
      )}
    </TradesGate>
  );
}

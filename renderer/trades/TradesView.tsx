/*
 * Shows a list of trades with a quick filter, tick selection, summary cards and a panel for the
 * open trade. The filter follows the typing a little later and is applied to the passing trades;
 * what it finds goes through useWithInHand to become the listed trades, and the sorted rows are
 * then narrowed to those. The table, the ticks and the open trade work on these rows, whereas the
 * toolbar's trades and the cards come from what was found.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import type { StoredTrade } from '../../shared/trades/trade';
import { useDetailLayout } from '../journal/detailLayout';
import { useWithInHand } from '../journal/inHand';
import { useJournal } from '../journal/journal';
import { letRowsGo } from '../journal/rowsInUse';
import { useSessionTimes } from '../journal/useSessionTimes';
import { useColumnLayout } from './columns/columnLayout';
import { TableColumnPicker } from './columns/TableColumnPicker';
import { TradeDetailPanel } from './detail/TradeDetailPanel';
import { detailSteps } from './detailSteps';
import { QuickFilterBar } from './search/QuickFilterBar';
import { NO_QUICK_FILTER, type QuickFilter, quickFilter } from './search/quickFilter';
import { tradeSearchText } from './search/tradeSearchText';
import { SelectionBar } from './selection/SelectionBar';
import { useTicks } from './selection/useTicks';
import { TRADE_SORT_KEY } from './sorting/tradeSort';
import { useSortedTrades } from './sorting/useSortedTrades';
import { TradesInsights } from './sums/TradesInsights';
import { TradesToolbar } from './sums/TradesToolbar';
import styles from './TradesView.module.css';
import { TradesTable } from './table/TradesTable';
import type { TradeRow } from './table/tradeRow';
import { useOpenTrade } from './useOpenTrade';

type TradesViewProps = {
  /** What the page's filter lists. */
  trades: readonly StoredTrade[];
  /** Those of them that pass it. */
  passing: readonly StoredTrade[];
};

export function TradesView({ trades, passing }: TradesViewProps) {
  const { tagGroups } = useJournal();
  const sessions = useSessionTimes();
  const columns = useColumnLayout('trades');
  const [layout, setLayout] = useDetailLayout();
  // Fixed at the first render: switching the layout afterwards doesn't change what useOpenTrade is
  // told.
  const [restores] = useState(layout === 'side');

  const [quick, setQuick] = useState(NO_QUICK_FILTER);
  // Changes to the quick filter pass through here, so letRowsGo has always run before the new
  // filter is set.
  const narrow = (next: QuickFilter) => {
    letRowsGo();
    setQuick(next);
  };
  // The letters typed stand in their box before a long list has followed them.
  const listedBy = useDeferredValue(quick);
  // Kept until the tag groups change, because a new function here would make the filter below run
  // again.
  const searchText = useMemo(() => tradeSearchText(tagGroups), [tagGroups]);
  const { trades: found, counts } = useMemo(
    () => quickFilter(passing, listedBy, sessions, searchText),
    [passing, listedBy, sessions, searchText],
  );
  // Kept apart from found, as the two may differ: rowCount in the toolbar counts the listed rows,
  // while its trades are those found.
  const listed = useWithInHand(trades, found, listedBy);
  // Sorted before it is narrowed, so that no key pressed sorts the whole list.
  const sorted = useSortedTrades(trades, TRADE_SORT_KEY);
  // When the listed trades are the very array that was sorted, the rows are taken as they are.
  // Another array with the same trades gives the same rows, at the cost of a pass through rowsOf.
  const rows = useMemo(
    () => (listed === trades ? sorted.rows : rowsOf(listed, sorted.rows)),
    [sorted.rows, listed, trades],
  );
  // Only the rows are replaced; the columns and the sort stay those of the full list.
  const table = { ...sorted, rows };
  // The cards follow when the table stands.
  const summedUp = useDeferredValue(found);

  const ticks = useTicks(rows);
  const { trade, order, open } = useOpenTrade(rows, restores);
  // An open trade alone isn't enough: in another layout the cards keep their full width.
  const hasSidePanel = trade !== undefined && layout === 'side';

  return (
    <div className={styles.page}>
      <div className={styles.list}>
        <QuickFilterBar filter={quick} onChange={narrow} sessions={sessions} counts={counts} />
        {ticks.trades.length > 0 && <SelectionBar ticks={ticks} className={styles.ticked} />}
        <TradesTable
          table={table}
          narrowedBy={listedBy}
          layout={columns}
          openId={trade?.id}
          onOpen={open}
          checked={ticks.checked}
          toolbar={
            <TradesToolbar
              trades={found}
              rowCount={rows.length}
              selected={ticks.trades}
              actions={<TableColumnPicker columns={table.columns} layout={columns} />}
            />
          }
        />
        <TradesInsights trades={summedUp} sessions={sessions} narrow={hasSidePanel} />
      </div>
      {trade && (
        <TradeDetailPanel
          trade={trade}
          {...detailSteps(order, trade.id, open)}
          layout={layout}
          onLayoutChange={setLayout}
        />
      )}
    </div>
  );
}

/**
 * Filters the sorted rows, so their order holds and the order of the listed trades has no effect.
 * Trades are matched as objects, not by id: a copy of a trade would find no row, so both lists
 * must come from the same objects.
 */
function rowsOf(listed: readonly StoredTrade[], rows: readonly TradeRow[]): TradeRow[] {
  const passing = new Set(listed);
  return rows.filter((row) => passing.has(row.trade));
}

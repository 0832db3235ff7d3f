/*
 * Lays a list of trades out as a table, with a toolbar that counts them and picks the columns. The
 * sorted rows and the column definitions come from useSortedTrades, while the column order and the
 * hidden columns belong to the caller's ColumnLayout, so moving a header and moving an entry in
 * the picker end in the same setter. An edited trade is handed up through onTradeUpdated.
 */
import { useCallback, useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import type { RMode } from '../../shared/trades/risk';
import type { TagGroup } from '../../shared/trades/tags';
import type { StoredTrade } from '../../shared/trades/trade';
import { formatNumber } from '../../shared/values/format';
import { ColumnPicker } from './ColumnPicker';
import type { ColumnLayout } from './columnLayout';
import styles from './TradeListPage.module.css';
import { TradesTable } from './TradesTable';
import { TRADE_SORT_KEY } from './tradeSort';
import { tradeTagSetter } from './tradeTagSetter';
import { useSortedTrades } from './useSortedTrades';

type TradeListPageProps = {
  trades: StoredTrade[];
  rMode: RMode;
  tagGroups: TagGroup[] | null;
  columns: ColumnLayout;
  onTradeUpdated: (trade: StoredTrade) => void;
};

/** The trades in their table. */
export function TradeListPage({ trades, rMode, tagGroups, columns, onTradeUpdated }: TradeListPageProps) {
  const table = useSortedTrades(trades, rMode, tagGroups, TRADE_SORT_KEY);
  // Built again only when onTradeUpdated changes, as is the bookmark handler below; a caller that
  // passes a new function on each render gives the table new handlers each time.
  const setTag = useMemo(() => tradeTagSetter(onTradeUpdated), [onTradeUpdated]);
  const toggleBookmark = useCallback(
    async ({ id, bookmarked }: StoredTrade) => {
      // Sends the reverse of the bookmark on the row handed in, and passes the trade up only when
      // the update answers with one. Without an answer nothing is reported, so the list goes on
      // showing the old mark.
      const updated = await kestrune.updateJournalFields(id, { bookmarked: !bookmarked });
      if (updated) onTradeUpdated(updated);
    },
    [onTradeUpdated],
  );

  return (
    <div className={styles.page}>
      <TradesTable
        table={table}
        columnOrder={columns.order}
        hiddenColumns={columns.hidden}
        onColumnOrderChange={columns.setOrder}
        onToggleBookmark={toggleBookmark}
        onSetTag={setTag}
        toolbar={
          <div role="toolbar" aria-label="Trades" className={styles.toolbar}>
            <span>
              <b>{formatNumber(trades.length)}</b> {trades.length === 1 ? 'trade' : 'trades'}
            </span>
            <ColumnPicker
              allIds={table.columns.map(({ id }) => id)}
              labels={new Map(table.columns.map(({ id, label }) => [id, label]))}
              order={columns.order}
              hidden={columns.hidden}
              onOrderChange={columns.setOrder}
              onHiddenChange={columns.setHidden}
            />
          </div>
        }
      />
    </div>
  );
}

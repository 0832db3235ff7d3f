/*
 * Lists a period's trades in a sortable table and opens a chosen one in a panel at its side or in
 * a separate window. One sorted set of rows feeds the table, the open trade and the order in which
 * the panel steps, so stepping follows the sorting on screen. The narrow and the full table share
 * one column layout, so a move made in the narrow picker has to be written back as an order of all
 * columns.
 */
import type { StoredTrade } from '../../shared/trades/trade';
import { single } from '../../shared/trades/tradeGroup';
import { tradeCount } from '../../shared/values/format';
import { classNames } from '../kit/styles/classNames';
import { type ColumnLayout, useColumnLayout } from '../trades/columns/columnLayout';
import { resolveColumnOrder, withSubsetOrder } from '../trades/columns/columnOrder';
import { TableColumnPicker } from '../trades/columns/TableColumnPicker';
import { TradeDetailPanel } from '../trades/detail/TradeDetailPanel';
import { detailSteps } from '../trades/detailSteps';
import { DAY_TRADE_SORT_KEY } from '../trades/sorting/tradeSort';
import { type SortedTrades, useSortedTrades } from '../trades/sorting/useSortedTrades';
import { TradesTable } from '../trades/table/TradesTable';
import { useOpenInList } from '../trades/useOpenTrade';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import styles from './PeriodTradeList.module.css';

type PeriodTradeListProps = {
  trades: readonly StoredTrade[];
  show: ShowTrades;
  /** Below the report a trade opens beside the list, next to the report in a window of its own. */
  place: 'beside' | 'below';
};

/**
 * Ids of the columns that stay when room is short; the table and the picker both read this list,
 * so they offer the same set.
 */
const NARROW_COLUMNS: readonly string[] = ['date', 'symbol', 'side', 'qty', 'net', 'r', 'bookmark'];

export function PeriodTradeList({ trades, show, place }: PeriodTradeListProps) {
  const layout = useColumnLayout('period');
  const table = useSortedTrades(trades, DAY_TRADE_SORT_KEY);
  const { trade, order, open } = useOpenInList(table.rows);
  // An open trade's panel takes width from the list, so the list below the report turns narrow
  // too.
  const isNarrow = place === 'beside' || trade !== undefined;

  const openInPlace = (id: number | null) => {
    // Null closes the panel in either place. Beside the report, an id is turned into its index in
    // the sorted order, which has to match the sequence of the rows handed over: the third row
    // opens at place 2.
    if (place === 'below' || id === null) open(id);
    else
      show(
        'Trade',
        'trade',
        table.rows.map((row) => single(row.trade)),
        order.indexOf(id),
      );
  };
  return (
    <div className={classNames(styles.row, styles[place])}>
      <section aria-label="Trades" className={styles.list}>
        <TradesTable
          table={table}
          layout={layout}
          onlyColumns={isNarrow ? NARROW_COLUMNS : undefined}
          openId={trade?.id}
          onOpen={openInPlace}
          toolbar={
            <header className={styles.head}>
              <h2>Trades</h2>
              <span className="muted">{tradeCount(trades.length)}</span>
              <TableColumnPicker
                {...(isNarrow ? narrowed(table.columns, layout) : { columns: table.columns, layout })}
              />
            </header>
          }
        />
      </section>
      {trade && <TradeDetailPanel key={trade.id} trade={trade} {...detailSteps(order, trade.id, open)} layout="side" />}
    </div>
  );
}

/** Offers only the narrow columns; moved ones keep to the places that these have among all columns. */
function narrowed(columns: SortedTrades['columns'], layout: ColumnLayout) {
  // The picker knows nothing of the columns left out, so saving its list alone would lose their
  // places. An empty list is passed on as it is, with nothing to merge.
  const setOrder = (offered: string[]) => {
    const all = columns.map(({ id }) => id);
    layout.setOrder(offered.length === 0 ? [] : withSubsetOrder(resolveColumnOrder(layout.order, all), offered));
  };
  return { columns: columns.filter(({ id }) => NARROW_COLUMNS.includes(id)), layout: { ...layout, setOrder } };
}

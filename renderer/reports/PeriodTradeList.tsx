import { useMemo, useState } from 'react';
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
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import styles from './PeriodTradeList.module.css';

type PeriodTradeListProps = {
  trades: readonly StoredTrade[];
  show: ShowTrades;
  /** Below the report a trade opens beside the list, next to the report in a window of its own. */
  place: 'beside' | 'below';
};

const NARROW_COLUMNS: readonly string[] = ['date', 'symbol', 'side', 'qty', 'net', 'r', 'bookmark'];

export function PeriodTradeList({ trades, show, place }: PeriodTradeListProps) {
  const layout = useColumnLayout('period');
  const table = useSortedTrades(trades, DAY_TRADE_SORT_KEY);
  const [openId, open] = useState<number | null>(null);
  const order = useMemo(() => table.rows.map(({ trade }) => trade.id), [table.rows]);
  const trade = table.rows.find((row) => row.trade.id === openId)?.trade;
  const isNarrow = place === 'beside' || trade !== undefined;

  const select = (id: number) => {
    if (place === 'below') open(id === trade?.id ? null : id);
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
          selectedId={trade?.id}
          onSelect={select}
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
  const setOrder = (offered: string[]) => {
    const all = columns.map(({ id }) => id);
    layout.setOrder(offered.length === 0 ? [] : withSubsetOrder(resolveColumnOrder(layout.order, all), offered));
  };
  return { columns: columns.filter(({ id }) => NARROW_COLUMNS.includes(id)), layout: { ...layout, setOrder } };
}

import { useState } from 'react';
import { readPersistentState, usePersistentState } from '../../kit/preferences/preferences';
import { isColumnOrder } from './columnOrder';

const TRADE_COLUMN_ORDER_KEY = 'ui.tradeColumnOrder';
const TRADE_COLUMNS_HIDDEN_KEY = 'ui.tradeColumnsHidden';

type ColumnListName = 'trades' | 'day' | 'period' | 'simTrades';

export type ColumnLayout = {
  /** Empty for the default order. */
  order: string[];
  hidden: string[];
  setOrder: (order: string[]) => void;
  setHidden: (hidden: string[]) => void;
};

const NO_COLUMNS: string[] = [];
// These lists show the same trades in a smaller frame, so they begin as the trader left the Trades page.
const BEGIN_AS_TRADES: readonly ColumnListName[] = ['day', 'period'];

/** The column order and hidden columns of one list; lists of the same name stay in step. */
export function useColumnLayout(list: ColumnListName): ColumnLayout {
  const keys =
    list === 'trades'
      ? { order: TRADE_COLUMN_ORDER_KEY, hidden: TRADE_COLUMNS_HIDDEN_KEY }
      : { order: `ui.columns.${list}.order`, hidden: `ui.columns.${list}.hidden` };
  const [start] = useState(() => ({
    order: startOf(list, TRADE_COLUMN_ORDER_KEY),
    hidden: startOf(list, TRADE_COLUMNS_HIDDEN_KEY),
  }));
  const [order, setOrder] = usePersistentState(keys.order, start.order, isColumnOrder);
  const [hidden, setHidden] = usePersistentState(keys.hidden, start.hidden, isColumnOrder);
  return { order, hidden, setOrder, setHidden };
}

function startOf(list: ColumnListName, tradesKey: string): string[] {
  return BEGIN_AS_TRADES.includes(list) ? readPersistentState(tradesKey, NO_COLUMNS, isColumnOrder) : NO_COLUMNS;
}

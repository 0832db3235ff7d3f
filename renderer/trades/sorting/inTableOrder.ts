import type { TableOrder } from '../../journal/print/trading/tableOrder';
import { readPersistentState } from '../../kit/preferences/preferences';
import { DEFAULT_TRADE_SORT, isTradeSort, sortTradeRows, TRADE_SORT_KEY } from './tradeSort';

/** The trades as the Trades page sorts them at this moment. */
export const inTableOrder: TableOrder = (trades, tagGroups, result) => {
  const sort = readPersistentState(TRADE_SORT_KEY, DEFAULT_TRADE_SORT, isTradeSort);
  return sortTradeRows(trades, sort, tagGroups, result).map(({ trade }) => trade);
};

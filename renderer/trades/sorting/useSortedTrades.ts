import { useCallback, useMemo } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { valueNamesOf } from '../../../shared/trades/tradeValues';
import { useJournal } from '../../journal/journal';
import { useResultUnit } from '../../journal/resultUnit';
import { letRowsGo } from '../../journal/rowsInUse';
import { usePersistentState } from '../../kit/preferences/preferences';
import { type TradeColumn, tradeColumns } from '../columns/tradeColumns';
import { type TradeRow, tradeRows } from '../table/tradeRow';
import { DEFAULT_TRADE_SORT, isTradeSort, nextTradeSort, sortRows, type TradeSort } from './tradeSort';

/** A sorted list of trades, as `TradesTable` takes it. */
export type SortedTrades = {
  rows: TradeRow[];
  sort: TradeSort;
  toggleSort: (columnId: string) => void;
  /** Every column that these trades have, in the default order. */
  columns: readonly TradeColumn[];
};

/** No value's name holds it. */
const NAME_END = '|';

/** Keeps the sort under the given preference key; lists with the same key sort alike. */
export function useSortedTrades(trades: readonly StoredTrade[], storageKey: string): SortedTrades {
  const { tagGroups } = useJournal();
  const [sort, setSort] = usePersistentState(storageKey, DEFAULT_TRADE_SORT, isTradeSort);
  const result = useResultUnit();
  // As one text first, so that an edit of one trade leaves the columns the same objects, and the other rows as drawn.
  const valueNames = useMemo(() => valueNamesOf(trades).join(NAME_END), [trades]);
  const columns = useMemo(
    () => tradeColumns(tagGroups, valueNames === '' ? [] : valueNames.split(NAME_END)),
    [tagGroups, valueNames],
  );
  const unsorted = useMemo(() => tradeRows(trades, tagGroups, result), [trades, tagGroups, result]);
  const rows = useMemo(() => sortRows(unsorted, sort, columns), [unsorted, sort, columns]);
  const toggleSort = useCallback(
    (columnId: string) => {
      letRowsGo();
      setSort((now) => nextTradeSort(now, columnId));
    },
    [setSort],
  );
  return { rows, sort, toggleSort, columns };
}

/*
 * Turns trades into sorted rows for a table and keeps the chosen sort in the preferences. A click
 * on a column goes through `toggleSort`, which changes the stored sort, and that in turn makes the
 * rows anew.
 */
import { useCallback, useMemo } from 'react';
import type { RMode } from '../../shared/risk';
import type { TagGroup } from '../../shared/tags';
import type { StoredTrade } from '../../shared/trade';
import { usePersistentState } from '../shell/preferences';
import { useResultUnit } from '../shell/resultUnit';
import type { TradeRow } from './tradeRow';
import { DEFAULT_TRADE_SORT, isTradeSort, nextTradeSort, sortTradeRows, type TradeSort } from './tradeSort';

/** A sorted list of trades, as `TradesTable` takes it. */
export type SortedTrades = {
  rows: TradeRow[];
  sort: TradeSort;
  toggleSort: (columnId: string) => void;
  tagGroups: readonly TagGroup[] | null;
};

/** Keeps the sort under the given preference key; lists with the same key sort alike. */
export function useSortedTrades(
  trades: readonly StoredTrade[],
  rMode: RMode,
  tagGroups: readonly TagGroup[] | null,
  storageKey: string,
): SortedTrades {
  const [sort, setSort] = usePersistentState(storageKey, DEFAULT_TRADE_SORT, isTradeSort);
  const result = useResultUnit();
  // Compared by identity: a caller that passes a fresh array of trades on every render sorts on
  // every render.
  const rows = useMemo(
    () => sortTradeRows(trades, sort, rMode, tagGroups, result),
    [trades, sort, rMode, tagGroups, result],
  );
  // The updater reads the current sort, so the callback needn't change with it.
  const toggleSort = useCallback((columnId: string) => setSort((now) => nextTradeSort(now, columnId)), [setSort]);
  return { rows, sort, toggleSort, tagGroups };
}

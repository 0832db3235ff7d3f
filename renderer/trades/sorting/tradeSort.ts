import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { valueNamesOf } from '../../../shared/trades/tradeValues';
import { isRecord, isText } from '../../../shared/values/checks';
import { uniqueSorted } from '../../journal/filter/filterOptions';
import {
  COLUMNS,
  isCategoryColumnId,
  TRADE_COLUMN_IDS,
  type TradeColumn,
  tradeColumns,
  VALUE_PREFIX,
} from '../columns/tradeColumns';
import { type ResultReader, type TradeRow, tradeRows } from '../table/tradeRow';

export type TradeSort = { columnId: string; descending: boolean };

export const DEFAULT_TRADE_SORT: TradeSort = { columnId: 'date', descending: true };
export const TRADE_SORT_KEY = 'ui.tradeSort';
/** Shared by every list of trades outside the Trades page. */
export const DAY_TRADE_SORT_KEY = 'ui.dayTradeSort';

const DESCENDING_FIRST = new Set(['date', 'net', 'r', 'bookmark']);

export function isTradeSort(value: unknown): value is TradeSort {
  return isRecord(value) && isColumnId(value.columnId) && typeof value.descending === 'boolean';
}

/** The sort after a click on a column's header. */
export function nextTradeSort(sort: TradeSort, columnId: string): TradeSort {
  if (sort.columnId === columnId) return { columnId, descending: !sort.descending };
  return { columnId, descending: DESCENDING_FIRST.has(columnId) };
}

/** The trades as rows in the order of a sort, for lists that keep no sort of their own. */
export function sortTradeRows(
  trades: readonly StoredTrade[],
  sort: TradeSort,
  tagGroups: readonly TagGroup[] | null,
  result: ResultReader,
): TradeRow[] {
  const columns = tradeColumns(tagGroups, valueNamesOf(trades));
  return sortRows(tradeRows(trades, tagGroups, result), sort, columns);
}

/**
 * Sorts by any of the columns, hidden or shown, and by date when the sort's column is gone. Equal values and
 * missing ones stand by trade id, which turns round with the rest.
 */
export function sortRows(rows: readonly TradeRow[], sort: TradeSort, columns: readonly TradeColumn[]): TradeRow[] {
  const { sortValue } = columns.find(({ id }) => id === sort.columnId) ?? COLUMNS[0];
  const direction = sort.descending ? -1 : 1;
  const values = rows.map(sortValue);
  // Few different texts fill a column, and comparing two of them is costly.
  const texts = uniqueSorted(values.filter((value) => typeof value === 'string'));
  const places = new Map<unknown, number>(texts.map((text, place) => [text, place]));
  return rows
    .map((row, index) => ({ row, place: places.get(values[index]) ?? Number(values[index]) }))
    .sort((a, b) => direction * (a.place - b.place || a.row.trade.id - b.row.trade.id))
    .map(({ row }) => row);
}

function isColumnId(value: unknown): boolean {
  return (
    isText(value) && (TRADE_COLUMN_IDS.includes(value) || isCategoryColumnId(value) || value.startsWith(VALUE_PREFIX))
  );
}

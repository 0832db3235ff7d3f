/*
 * Draws sorted trades as a scrolling table whose rows can be opened and ticked and whose columns
 * can be arranged. Rows pass through the held order first, columns through the saved order, the
 * hidden set and onlyColumns; ScrollingTable then asks for rows by index. Which trade is open and
 * which are ticked belongs to the parent and is changed through its callbacks. Only the place of
 * the header's context menu is state of this component.
 */
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { entryDay } from '../../../shared/time/tradingDay';
import { letRowsGo } from '../../journal/rowsInUse';
import { ContextMenu } from '../../kit/menus/ContextMenu';
import { ContextMenuItem } from '../../kit/menus/ContextMenuItem';
import type { ColumnLayout } from '../columns/columnLayout';
import { isDefaultOrder, resolveColumnOrder } from '../columns/columnOrder';
import { isColumnHidden } from '../columns/hiddenColumns';
import { toggleAll, toggleRow } from '../selection/tickedRows';
import type { SortedTrades } from '../sorting/useSortedTrades';
import { useHeldOrder } from './heldOrder';
import { ScrollingTable } from './ScrollingTable';
import { TradesTableHead } from './TradesTableHead';
import { type RowActions, TradesTableRow } from './TradesTableRow';
import type { TradeRow } from './tradeRow';

type TradesTableProps = {
  table: SortedTrades;
  /** What narrows the list besides the page's filter: another value shows it from its top. */
  narrowedBy?: unknown;
  layout: ColumnLayout;
  /** Shows no other columns than these. */
  onlyColumns?: readonly string[];
  /** The trade that is open beside or above the table. */
  openId?: number;
  /** Null closes it. */
  onOpen: (id: number | null) => void;
  /** Brings tick boxes. */
  checked?: { ids: ReadonlySet<number>; onChange: (ids: Set<number>) => void };
  /** Stands on top of the table, in one card with it. */
  toolbar?: ReactNode;
};

export function TradesTable(props: TradesTableProps) {
  const { table, narrowedBy, layout, onlyColumns, openId, checked, toolbar } = props;
  const { sort, columns } = table;
  // Everything below counts and looks up in these rows, not in table.rows. While rows are in use
  // the two can differ, and ticks, shift ranges and the open row's index must match what is on
  // screen.
  const rows = useHeldOrder(table.rows);

  const rowIds = useMemo(() => rows.map(({ trade }) => trade.id), [rows]);
  const allIds = useMemo(() => columns.map(({ id }) => id), [columns]);
  const order = useMemo(() => resolveColumnOrder(layout.order, allIds), [layout.order, allIds]);
  // The order decides the sequence and the filters only take away. With the order b, a, c, with b
  // hidden and onlyColumns holding a and b, just a is left. An id without a column is dropped by
  // the empty array.
  const shown = useMemo(() => {
    const byId = new Map(columns.map((column) => [column.id, column]));
    return order
      .filter((id) => !isColumnHidden(layout.hidden, id) && (onlyColumns?.includes(id) ?? true))
      .flatMap((id) => byId.get(id) ?? []);
  }, [columns, order, layout.hidden, onlyColumns]);

  // A new object comes about only when the sort or narrowedBy changes, so its identity tells
  // ScrollingTable of a new arrangement. Built inline, it would look new at every drawing.
  const arrangedBy = useMemo(() => ({ sort, narrowedBy }), [sort, narrowedBy]);
  const isInDefaultOrder = useMemo(() => isDefaultOrder(layout.order, allIds), [layout.order, allIds]);
  const [menu, setMenu] = useState<{ x: number; y: number } | null>(null);
  const actions = useRowActions(props, rowIds);
  // A sort by a column that no longer exists sorts by date.
  const isByDate = sort.columnId === 'date' || !allIds.includes(sort.columnId);

  return (
    <>
      <ScrollingTable
        count={rows.length}
        arrangedBy={arrangedBy}
        toolbar={toolbar}
        open={openId === undefined ? null : { id: openId, index: rowIds.indexOf(openId) }}
        head={
          <TradesTableHead
            columns={shown}
            order={order}
            sort={sort}
            onSort={table.toggleSort}
            onOrderChange={layout.setOrder}
            onMenu={setMenu}
            ticks={
              checked && {
                count: rowIds.reduce((count, id) => count + (checked.ids.has(id) ? 1 : 0), 0),
                total: rowIds.length,
                onToggle: actions.tickAll,
              }
            }
          />
        }
      >
        {(index) => {
          const row = rows[index];
          if (!row) return null;
          const { id } = row.trade;
          return (
            <TradesTableRow
              key={id}
              row={row}
              index={index}
              columns={shown}
              actions={actions}
              isOpen={id === openId}
              isTicked={checked ? checked.ids.has(id) : null}
              dayMark={isByDate ? dayMark(row, rows[index - 1]) : null}
            />
          );
        }}
      </ScrollingTable>
      {menu && (
        <ContextMenu {...menu} onClose={() => setMenu(null)}>
          <ContextMenuItem
            disabled={isInDefaultOrder}
            title={isInDefaultOrder ? 'The columns are in their default order' : undefined}
            onSelect={() => {
              // Stores an empty list rather than the default ids; resolveColumnOrder works out the
              // order from that and the existing columns.
              layout.setOrder([]);
              setMenu(null);
            }}
          >
            Reset column order
          </ContextMenuItem>
        </ContextMenu>
      )}
    </>
  );
}

/** Whether a row begins a trading day, or repeats the date of the row above it. */
function dayMark(row: TradeRow, above: TradeRow | undefined): 'first' | 'repeated' | null {
  // The top row has nothing to compare with and gets no mark.
  if (!above) return null;
  // The trading day is compared before the calendar date, so a row can be first of its day even
  // with the same date as the row above.
  if (entryDay(row.trade) !== entryDay(above.trade)) return 'first';
  // Within one trading day the calendar date may still change, as in a session that runs past
  // midnight. Such a row gets null, not repeated, because its date is news to the reader.
  return row.trade.entryTime.slice(0, 10) === above.trade.entryTime.slice(0, 10) ? 'repeated' : null;
}

/** What rows call: always the same object, so that rows stay as drawn. */
function useRowActions(props: TradesTableProps, rowIds: readonly number[]): RowActions & { tickAll: () => void } {
  // The actions object is built once and would otherwise see the props of the first drawing for
  // good. The effect below has no dependency list, so it refreshes this ref after each drawing.
  const latest = useRef({ props, rowIds });
  useEffect(() => {
    latest.current = { props, rowIds };
  });
  // The row ticked or unticked last, from which a shift range starts; null until the first tick.
  // Select all leaves it alone.
  const anchor = useRef<number | null>(null);

  return useMemo(
    () => ({
      // With trade 7 open, a click on it passes null and closes it. The second click of a
      // double-click comes with again set and opens it once more, so a double-click ends with the
      // trade open.
      press(id, again) {
        const { openId, onOpen } = latest.current.props;
        onOpen(id === openId && !again ? null : id);
      },
      tick(id, shift) {
        const { props, rowIds } = latest.current;
        props.checked?.onChange(toggleRow(props.checked.ids, id, rowIds, anchor.current, shift));
        anchor.current = id;
      },
      tickAll() {
        // What waits to leave the list isn't meant.
        flushSync(letRowsGo);
        // Must be read after flushSync: the redraw it forces replaces rowIds, and ids taken before
        // it could still include rows that have just left.
        const { props, rowIds } = latest.current;
        props.checked?.onChange(toggleAll(props.checked.ids, rowIds));
      },
    }),
    [],
  );
}

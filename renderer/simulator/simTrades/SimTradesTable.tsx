/*
 * Draws the compared trades as a scrolling table with columns to drag, rows to tick and one row
 * that can be open. The parent holds the ticks, the open trade and the column order: a click
 * reports the next value through a callback, and the table shows it once it comes back as a prop.
 * What the table keeps itself is the drag under way and the row ticked last. Rows are drawn by
 * index through a function given to ScrollingTable, and their cells come from simCells.
 */
import { useRef } from 'react';
import { pnlClass } from '../../journal/pnlClass';
import { TickBox } from '../../kit/choices/TickBox';
import { useReorder } from '../../kit/order/useReorder';
import { classNames } from '../../kit/styles/classNames';
import { toggleAll, toggleRow } from '../../trades/selection/tickedRows';
import { emptyAsLine } from '../../trades/table/emptyAsLine';
import { FIRST_ROW, ScrollingTable } from '../../trades/table/ScrollingTable';
import { TickCell } from '../../trades/table/TickCell';
import table from '../../trades/table/TradesTable.module.css';
import styles from './SimTradesTable.module.css';
import { type SimCell, type SimColumn, simCells } from './simColumns';
import type { SimTradeRow } from './simTradeRows';

type SimTradesTableProps = {
  rows: readonly SimTradeRow[];
  /** Those shown. */
  columns: readonly SimColumn[];
  /** Every column, hidden ones included. */
  order: readonly string[];
  onOrderChange: (order: string[]) => void;
  ticked: ReadonlySet<number>;
  onTickedChange: (ticked: Set<number>) => void;
  openId: number | null;
  onOpen: (id: number | null) => void;
  focusId?: number;
};

export function SimTradesTable(props: SimTradesTableProps) {
  const { rows, columns, ticked, onTickedChange, openId, focusId } = props;
  const drag = useReorder(props.order, props.onOrderChange, 'across');
  // The id of the row ticked last, where a tick with Shift starts from. It is a ref because
  // nothing drawn depends on it.
  const anchor = useRef<number | null>(null);
  // In the order of the rows, so that a place in this list is also the row's index, as the open
  // and the focused row need below.
  const ids = rows.map(({ point }) => point.trade.id);

  // With no rows both counts are 0, and the test for more than 0 keeps the box in the head
  // unticked then.
  const head = (
    <thead>
      <tr aria-rowindex={1}>
        <th className={table.tick}>
          <TickBox
            aria-label="Select all trades"
            checked={ticked.size > 0 && ticked.size === rows.length}
            some={ticked.size > 0}
            onChange={() => onTickedChange(toggleAll(ticked, ids))}
          />
        </th>
        {columns.map(({ id, label, align }) => {
          const side = drag.sideOf(id);
          return (
            <th
              key={id}
              aria-sort="none"
              title="Drag to move the column."
              className={classNames(
                table[align],
                drag.isDragged(id) && table.dragged,
                side && (side === 'before' ? table.dropBefore : table.dropAfter),
              )}
              {...drag.sourceProps(id)}
              {...drag.targetProps(id)}
            >
              {label}
            </th>
          );
        })}
      </tr>
    </thead>
  );

  const drawRow = (index: number) => {
    const row = rows[index];
    if (!row) return null;
    const { id } = row.point.trade;
    const isOpen = id === openId;
    // Opening the row that is open already closes it, by reporting null.
    const toggle = () => props.onOpen(isOpen ? null : id);
    return (
      <tr
        key={id}
        tabIndex={0}
        data-trade-id={id}
        aria-rowindex={index + FIRST_ROW}
        aria-selected={isOpen}
        aria-current={id === focusId || undefined}
        className={classNames(
          ticked.has(id) && table.ticked,
          isOpen && table.selected,
          id === focusId && styles.focus,
          !row.sim && styles.leftOut,
        )}
        onClick={toggle}
        onKeyDown={(event) => {
          // Keys pressed in a control inside the row bubble up to here; without the test for the
          // target, Enter on the tick box would open the trade too.
          if (event.key === 'Enter' && event.target === event.currentTarget) toggle();
        }}
      >
        <TickCell
          trade={row.point.trade}
          checked={ticked.has(id)}
          onTick={(withShift) => {
            // The order matters: toggleRow needs the row ticked before this one, and after that
            // this row becomes the anchor for the next tick.
            onTickedChange(toggleRow(ticked, id, ids, anchor.current, withShift));
            anchor.current = id;
          }}
        />
        {simCells(row, columns).map((cell) => (
          <td key={cell.column.id} colSpan={cell.span} className={cellClass(cell)}>
            {emptyAsLine(cell.text)}
          </td>
        ))}
      </tr>
    );
  };

  return (
    <ScrollingTable
      count={rows.length}
      head={head}
      open={openId === null ? null : { id: openId, index: ids.indexOf(openId) }}
      focusIndex={focusId === undefined ? undefined : ids.indexOf(focusId)}
    >
      {drawRow}
    </ScrollingTable>
  );
}

function cellClass({ column, result, isReason }: SimCell): string {
  if (isReason) return classNames(table.right, styles.reason);
  // A result of 0 still goes through pnlClass; a cell without a result gets its alignment and no
  // colour.
  return classNames(table[column.align], result !== undefined && pnlClass(result));
}

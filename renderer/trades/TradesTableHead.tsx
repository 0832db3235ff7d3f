/*
 * Draws the header row of a trades table, where a column can be sorted, moved by drag or by key,
 * and where a right-click asks for a menu. The row holds neither sort nor order itself: a click
 * reports the column's id, and a move reports a whole new order for the caller to pass back in. In
 * each header cell the cell is the drop target and the button inside it is what gets dragged.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import type { DragEvent } from 'react';
import { classNames } from '../kit/controls/classNames';
import { TickBox } from '../kit/controls/TickBox';
import { MOVE_KEYS, orderAfterKey } from './orderAfterKey';
import styles from './TradesTable.module.css';
import { cellClass } from './TradesTableRow';
import type { TradeColumn } from './tradeColumns';
import type { TradeSort } from './tradeSort';
import { useDragOrder } from './useDragOrder';

type TradesTableHeadProps = {
  /**
   * The columns in view, in the order they are drawn.
   */
  columns: readonly TradeColumn[];
  /** Every column, hidden ones included, as the trader arranged them. */
  order: readonly string[];
  sort: TradeSort;
  onSort: (columnId: string) => void;
  onOrderChange: (order: string[]) => void;
  onMenu: (place: { x: number; y: number }) => void;
  /**
   * Left out in a table without tick boxes. With 3 of 5 ticked the box gets only its partial
   * state; with 0 of 0 it stays unchecked, because the count must also be above zero.
   */
  ticks?: { count: number; total: number; onToggle: () => void };
};

export function TradesTableHead(props: TradesTableHeadProps) {
  const { columns, order, sort, onSort, onOrderChange, onMenu, ticks } = props;
  const drag = useDragOrder(order, onOrderChange, isInFirstHalf);
  const inView = columns.map(({ id }) => id);

  return (
    <thead>
      <tr
        aria-rowindex={1}
        onContextMenu={(event) => {
          // Keeps the browser's own menu from opening over the one asked for here. The place is
          // measured from the window's edge, not the page's.
          event.preventDefault();
          onMenu({ x: event.clientX, y: event.clientY });
        }}
      >
        {ticks && (
          <th className={styles.tick}>
            <TickBox
              aria-label="Select all trades"
              checked={ticks.count > 0 && ticks.count === ticks.total}
              some={ticks.count > 0}
              onChange={ticks.onToggle}
            />
          </th>
        )}
        {columns.map((column) => {
          const { id, label, header } = column;
          // With a descending sort on 'net', that header says 'descending' and the others 'none'.
          // ArrowUp is picked for those too but isn't drawn.
          const direction = sort.columnId !== id ? 'none' : sort.descending ? 'descending' : 'ascending';
          const Arrow = direction === 'descending' ? ArrowDown : ArrowUp;
          return (
            <th
              key={id}
              aria-sort={direction}
              className={classNames(
                cellClass(column),
                drag.isDragged(id) && styles.dragged,
                dropClass(drag.sideOf(id)),
              )}
              {...drag.targetProps(id)}
            >
              <button
                type="button"
                title="Click to sort. Drag to move the column."
                aria-label={header ? label : undefined}
                aria-keyshortcuts={MOVE_KEYS.row}
                onClick={() => onSort(id)}
                onKeyDown={(event) => {
                  // Takes the columns in view as well as the full order, since hidden columns have
                  // places in the order too. A key that moves nothing gives no order, and nothing
                  // is reported.
                  const moved = orderAfterKey(event, id, inView, order);
                  if (moved) onOrderChange(moved);
                }}
                {...drag.sourceProps(id)}
              >
                {header ?? label}
                {direction !== 'none' && <Arrow className={styles.arrow} aria-hidden />}
              </button>
            </th>
          );
        })}
      </tr>
    </thead>
  );
}

/**
 * Decides on which side of a header a drop lands. A cell from 100 that is 80 wide splits at 140: a
 * pointer at 139 is in the first half, at 140 in the second.
 */
function isInFirstHalf(event: DragEvent<HTMLElement>): boolean {
  const { left, width } = event.currentTarget.getBoundingClientRect();
  return event.clientX < left + width / 2;
}

/**
 * Null, for a header that isn't the drop target, comes back as null and adds no class.
 */
function dropClass(side: 'before' | 'after' | null): string | null | undefined {
  return side && (side === 'before' ? styles.dropBefore : styles.dropAfter);
}

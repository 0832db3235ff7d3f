/*
 * Draws the header row: a sort button for each shown column, with a box to tick all rows where the
 * table has ticks. Sort, order and ticks belong to the parent. A click reports the column's id, a
 * drag reports a new order, and a right-click reports where a menu should open.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import { TickBox } from '../../kit/choices/TickBox';
import { useReorder } from '../../kit/order/useReorder';
import { CutText } from '../../kit/rows/CutText';
import { classNames } from '../../kit/styles/classNames';
import type { TradeColumn } from '../columns/tradeColumns';
import type { TradeSort } from '../sorting/tradeSort';
import styles from './TradesTable.module.css';
import { cellClass } from './TradesTableRow';

type TradesTableHeadProps = {
  columns: readonly TradeColumn[];
  /** Every column, hidden ones included, as the trader arranged them. */
  order: readonly string[];
  sort: TradeSort;
  onSort: (columnId: string) => void;
  onOrderChange: (order: string[]) => void;
  onMenu: (place: { x: number; y: number }) => void;
  /**
   * With 3 of 10 ticked the box is passed as partly ticked, with 10 of 10 as checked. An empty
   * list, 0 of 0, is neither.
   */
  ticks?: { count: number; total: number; onToggle: () => void };
};

export function TradesTableHead(props: TradesTableHeadProps) {
  const { columns, order, sort, onSort, onOrderChange, onMenu, ticks } = props;
  // Works on the full order, not on the shown columns, so hidden columns have their places in what
  // is rearranged.
  const drag = useReorder(order, onOrderChange, 'across');

  return (
    <thead>
      <tr
        aria-rowindex={1}
        onContextMenu={(event) => {
          // Keeps the built-in context menu from opening over the table's own.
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
          // Sorted by net, descending, the net column says descending and the others none. If the
          // sort names a column that isn't shown, no header has an arrow.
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
                onClick={() => onSort(id)}
                {...drag.sourceProps(id)}
              >
                {header ?? <CutText>{label}</CutText>}
                {direction !== 'none' && <Arrow className={styles.arrow} aria-hidden />}
              </button>
            </th>
          );
        })}
      </tr>
    </thead>
  );
}

function dropClass(side: 'before' | 'after' | null): string | null | undefined {
  // A column that is no drop target passes its null through and gets neither class.
  return side && (side === 'before' ? styles.dropBefore : styles.dropAfter);
}

import { memo } from 'react';
import { classNames } from '../../kit/styles/classNames';
import type { TradeColumn } from '../columns/tradeColumns';
import { emptyAsLine } from './emptyAsLine';
import { FIRST_ROW } from './ScrollingTable';
import { TickCell } from './TickCell';
import styles from './TradesTable.module.css';
import type { TradeRow } from './tradeRow';

export type RowActions = {
  /** Opens the trade, or closes it; the second press of a double-click always opens it. */
  press: (tradeId: number, again: boolean) => void;
  /** With shift held, up to the row ticked before. */
  tick: (tradeId: number, shift: boolean) => void;
};

type TradesTableRowProps = {
  row: TradeRow;
  index: number;
  columns: readonly TradeColumn[];
  actions: RowActions;
  isOpen: boolean;
  /** Null in a table without tick boxes. */
  isTicked: boolean | null;
  dayMark: 'first' | 'repeated' | null;
};

export const TradesTableRow = memo(function TradesTableRow(props: TradesTableRowProps) {
  const { row, columns, actions, isOpen, isTicked, dayMark } = props;
  const { id } = row.trade;
  return (
    <tr
      tabIndex={0}
      data-trade-id={id}
      aria-rowindex={props.index + FIRST_ROW}
      aria-selected={isOpen}
      className={classNames(
        isTicked && styles.ticked,
        isOpen && styles.selected,
        dayMark === 'first' && styles.firstOfDay,
        dayMark === 'repeated' && styles.sameDate,
      )}
      onClick={({ detail }) => actions.press(id, detail > 1)}
      onKeyDown={(event) => {
        // Keys pressed on the row's own controls are theirs.
        if (event.key === 'Enter' && event.target === event.currentTarget) actions.press(id, false);
      }}
    >
      {isTicked !== null && (
        <TickCell trade={row.trade} checked={isTicked} onTick={(withShift) => actions.tick(id, withShift)} />
      )}
      {columns.map((column) => (
        <td key={column.id} role={column.id === 'date' ? 'rowheader' : undefined} className={cellClass(column)}>
          {emptyAsLine(column.render(row))}
        </td>
      ))}
    </tr>
  );
});

/** The alignment of a column's header and cells; the result never scrolls out of view. */
export function cellClass({ id, align }: TradeColumn): string {
  return classNames(styles[align], id === 'net' && styles.result);
}

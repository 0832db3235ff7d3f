import { type KeyboardEvent, memo } from 'react';
import { formatDateTime } from '../../shared/values/format';
import { classNames } from '../kit/controls/classNames';
import { emptyAsLine } from './emptyAsLine';
import { FIRST_ROW } from './ScrollingTable';
import styles from './TradesTable.module.css';
import type { CellContext, TradeColumn } from './tradeColumns';
import type { TradeRow } from './tradeRow';

export type RowActions = {
  select: (tradeId: number) => void;
  /** With shift held, up to the row ticked before. */
  tick: (tradeId: number, shift: boolean) => void;
};

type TradesTableRowProps = {
  row: TradeRow;
  index: number;
  columns: readonly TradeColumn[];
  context: CellContext;
  actions: RowActions;
  isSelectable: boolean;
  isSelected: boolean;
  /** Null in a table without tick boxes. */
  isTicked: boolean | null;
  dayMark: 'first' | 'repeated' | null;
};

export const TradesTableRow = memo(function TradesTableRow(props: TradesTableRowProps) {
  const { row, columns, context, actions, isSelectable, isSelected, isTicked, dayMark } = props;
  const { id, entryTime, symbol } = row.trade;
  const selection = isSelectable && {
    tabIndex: 0,
    'aria-selected': isSelected,
    onClick: () => actions.select(id),
    onKeyDown(event: KeyboardEvent) {
      // Keys pressed on the row's own controls are theirs.
      if (event.key === 'Enter' && event.target === event.currentTarget) actions.select(id);
    },
  };

  return (
    <tr
      {...selection}
      data-trade-id={id}
      aria-rowindex={props.index + FIRST_ROW}
      className={classNames(
        isTicked && styles.ticked,
        isSelected && styles.selected,
        dayMark === 'first' && styles.firstOfDay,
        dayMark === 'repeated' && styles.sameDate,
      )}
    >
      {isTicked !== null && (
        // biome-ignore lint/a11y/useKeyWithClickEvents: only keeps clicks beside the box from opening the trade
        <td className={styles.tick} onClick={(event) => event.stopPropagation()}>
          <input
            type="checkbox"
            aria-label={`Select trade ${formatDateTime(entryTime)} ${symbol}`}
            checked={isTicked}
            onChange={({ nativeEvent }) => actions.tick(id, nativeEvent instanceof MouseEvent && nativeEvent.shiftKey)}
          />
        </td>
      )}
      {columns.map((column) => (
        <td key={column.id} className={cellClass(column)}>
          {emptyAsLine(column.render(row, context))}
        </td>
      ))}
    </tr>
  );
});

/** The alignment of a column's header and cells; the result never scrolls out of view. */
export function cellClass({ id, align }: TradeColumn): string {
  return classNames(styles[align], id === 'net' && styles.result);
}

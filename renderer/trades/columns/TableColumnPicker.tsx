/*
 * Fills the column picker from a sorted table's columns and writes the trader's choices straight
 * into the given layout. No optional columns are named, so the picker falls back on
 * OPTIONAL_COLUMNS.
 */
import type { SortedTrades } from '../sorting/useSortedTrades';
import { ColumnPicker } from './ColumnPicker';
import type { ColumnLayout } from './columnLayout';

type TableColumnPickerProps = { columns: SortedTrades['columns']; layout: ColumnLayout };

/** The "Columns" menu of a table of trades. */
export function TableColumnPicker({ columns, layout }: TableColumnPickerProps) {
  return (
    <ColumnPicker
      allIds={columns.map(({ id }) => id)}
      labels={new Map(columns.map(({ id, label }) => [id, label]))}
      order={layout.order}
      hidden={layout.hidden}
      onOrderChange={layout.setOrder}
      onHiddenChange={layout.setHidden}
    />
  );
}

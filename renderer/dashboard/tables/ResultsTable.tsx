/*
 * Draws a table with one row for each group of trades, used with a caller's own names and first
 * heading. The caller passes the rows and gets back the place of the one opened, so that place
 * must mean the same in its own list. Null figures are written as a dash and take no colour.
 */
import type { KeyboardEvent, MouseEvent, ReactNode } from 'react';
import type { ResultRow } from '../../../shared/stats/resultRow';
import { formatNumber, formatPercent, formatRatio } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { classNames } from '../../kit/styles/classNames';
import styles from './ResultsTable.module.css';

export type NamedRow = ResultRow & {
  /**
   * React's key for the row, so it must be unique within the table.
   */
  key: string;
  /**
   * May be markup, which is why the key is separate.
   */
  name: ReactNode;
  /** Its hover text. */
  title?: string;
  /**
   * Attached to empty rows as well, unlike opening by click or key.
   */
  onContextMenu?: (event: MouseEvent) => void;
};

type ResultsTableProps = {
  /** Heads the first column. */
  head: string;
  rows: readonly NamedRow[];
  /**
   * Adds the win rate needed to come out even, as a column after the win rate.
   */
  withBreakeven?: boolean;
  /** Stands in place of the rows when there are none. */
  empty?: string;
  /** Opens the trades of a row, by its place. */
  onOpen: (place: number) => void;
};

/** The results of groups of trades, a row each; one without trades is grey and opens nothing. */
export function ResultsTable({ head, rows, withBreakeven = false, empty, onOpen }: ResultsTableProps) {
  const { format } = useResultUnit();
  // Must match the cells below in number and order: six columns, seven with breakeven. The texts
  // also serve as keys, so none may repeat, and their count sets the width of the empty message.
  const heads = [head, 'Trades', 'Win %', ...(withBreakeven ? ['BE %'] : []), 'Avg', 'Total', 'PF'];
  const line = (row: NamedRow, place: number) => {
    // Decides whether the row can be focused and opened. It also puts a dash in place of an empty
    // group's total, which would otherwise read as a result.
    const isFilled = row.trades.length > 0;
    // A table row has no keyboard behaviour of its own, so Enter has to do what a click does.
    const openWithKey = (event: KeyboardEvent) => {
      if (event.key === 'Enter') onOpen(place);
    };
    return (
      <tr
        key={row.key}
        title={row.title}
        className={classNames(isFilled ? styles.filled : 'faint')}
        tabIndex={isFilled ? 0 : undefined}
        onClick={isFilled ? () => onOpen(place) : undefined}
        onKeyDown={isFilled ? openWithKey : undefined}
        onContextMenu={row.onContextMenu}
      >
        <th scope="row">{row.name}</th>
        <td>{formatNumber(row.trades.length)}</td>
        <td>{written(row.winRate, formatPercent)}</td>
        {withBreakeven && <td>{written(row.breakevenRate, formatPercent)}</td>}
        <td className={toneOf(row.average)}>{written(row.average, format)}</td>
        <td className={toneOf(isFilled ? row.total : null)}>{written(isFilled ? row.total : null, format)}</td>
        <td>{written(row.profitFactor, formatRatio)}</td>
      </tr>
    );
  };

  return (
    <div className={styles.area}>
      <table className={classNames('figures-table', styles.table)}>
        <thead>
          <tr>
            {heads.map((text) => (
              <th key={text} scope="col">
                {text}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(line)}
          {rows.length === 0 && (
            <tr className="faint">
              <td colSpan={heads.length}>{empty}</td>
            </tr>
          )}
        </tbody>
      </table>
    </div>
  );
}

/**
 * Tests for null, not for falsy, so a result of 0 is written as a figure.
 */
function written(value: number | null, format: (value: number) => string): ReactNode {
  return value === null ? <span className="none">—</span> : format(value);
}

/**
 * No class at all for a missing value, so that the dash isn't coloured like a gain or a loss.
 */
function toneOf(value: number | null): string | undefined {
  return value === null ? undefined : pnlClass(value);
}

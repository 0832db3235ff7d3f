/*
 * Shows a line of sums above a table, with the caller's actions beside it. The sums of the whole
 * list and of the selection are memoized apart, so ticking a row leaves those of the list as they
 * are.
 */
import { type ReactNode, useMemo } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatNumber, formatPercent } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { classNames } from '../../kit/styles/classNames';
import styles from './TradesToolbar.module.css';
import { tradeSums } from './tradeSums';

type TradesToolbarProps = {
  trades: readonly StoredTrade[];
  /** How many rows there are to select. */
  rowCount: number;
  selected: readonly StoredTrade[];
  /** Stands at the right end. */
  actions: ReactNode;
};

/** Sums up the selected trades, or all that pass the filter while none is. */
export function TradesToolbar({ trades, rowCount, selected, actions }: TradesToolbarProps) {
  const result = useResultUnit();
  const listed = useMemo(() => tradeSums(trades, result), [trades, result]);
  // Null, not the sums of an empty list, marks that nothing is selected; the fallback and the
  // wording below both rest on it.
  const ticked = useMemo(() => (selected.length === 0 ? null : tradeSums(selected, result)), [selected, result]);
  // The fallback swaps the whole set of sums: a selection without an average shows a dash, not the
  // average of the list.
  const { net, winRate, average } = ticked ?? listed;
  // Tests for null, not falsiness, so that a result of 0 is still written out as a figure.
  const money = (value: number | null) =>
    value === null ? <Empty /> : <b className={classNames('number', pnlClass(value))}>{result.format(value)}</b>;

  return (
    <div role="toolbar" aria-label="Trades" className={styles.toolbar}>
      {ticked ? (
        <span>
          <b>{formatNumber(selected.length)}</b> of {formatNumber(rowCount)} selected
        </span>
      ) : (
        <span>
          <b>{formatNumber(trades.length)}</b> {trades.length === 1 ? 'trade' : 'trades'}
        </span>
      )}
      <span>
        {result.basis} {money(net)}
      </span>
      <span>Win {winRate === null ? <Empty /> : <b className="number">{formatPercent(winRate)}</b>}</span>
      <span>Avg {money(average)}</span>
      <div className={styles.actions}>{actions}</div>
    </div>
  );
}

function Empty() {
  return <b className="number none">—</b>;
}

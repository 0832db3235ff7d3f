/*
 * Writes a one-line summary of a list of trades: how many, long and short, their result, and where
 * it applies their R and what was left out. The selection replaces the list as the basis of every
 * figure, while the full list then only supplies the "of" number.
 */
import { useMemo } from 'react';
import { summarize } from '../../../shared/stats/summarize';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatNumber, formatR } from '../../../shared/values/format';
import { breakevenLeftOut } from '../../journal/breakevenLeftOut';
import { sourceOfR } from '../../journal/noRisk';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { classNames } from '../../kit/styles/classNames';
import styles from './WindowTotals.module.css';

type WindowTotalsProps = { trades: readonly StoredTrade[]; selected: readonly StoredTrade[] };

/** What the selected trades come to, or all of them while none is selected. */
export function WindowTotals({ trades, selected }: WindowTotalsProps) {
  const inUnit = useResultUnit();
  const { unit, rMode, format } = inUnit;
  const counted = selected.length > 0 ? selected : trades;
  // Depends on the mode and the unit, not on the whole unit object, so only a change that matters
  // to the summary recomputes it.
  const summary = useMemo(() => summarize(counted, rMode, unit), [counted, rMode, unit]);
  const { long, short, result, r } = summary;
  const source = sourceOfR(summary);
  const leftOut = useMemo(() => breakevenLeftOut(counted, inUnit), [counted, inUnit]);
  // A null result shows a dash in the colour of zero. The total in R appears only beside dollars,
  // and its source only together with it.
  return (
    <p className={styles.totals}>
      <span>
        <b>{formatNumber(counted.length)}</b>
        {selected.length > 0
          ? ` of ${formatNumber(trades.length)} selected`
          : ` ${trades.length === 1 ? 'trade' : 'trades'}`}{' '}
        <span className="muted">
          ({formatNumber(long)} long · {formatNumber(short)} short)
        </span>
      </span>
      <b className={classNames('number', pnlClass(result ?? 0))}>{result === null ? '—' : format(result)}</b>
      {unit === 'dollars' && r !== null && (
        <span>
          <b className={classNames('number', pnlClass(r))}>{formatR(r)}</b>
          {source && <span className="muted"> {source}</span>}
        </span>
      )}
      {leftOut && <span className="muted">{leftOut}</span>}
    </p>
  );
}

/*
 * Draws the win rate as a filled track with a mark at the breakeven rate, and writes the distance
 * between the two in points. Both rates are shares from 0 to 1. Without a win rate only a dash is
 * left; without a breakeven rate the track stays, but the mark and the comparison go.
 */
import { formatNumber, formatPercent } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { classNames } from '../../kit/styles/classNames';
import styles from './WinRateBar.module.css';

type WinRateBarProps = { winRate: number | null; breakeven: number | null };

/** The share of trades won, against what it takes to come out even. */
export function WinRateBar({ winRate, breakeven }: WinRateBarProps) {
  // Percentage points to one decimal: 0.45 against 0.5 gives -50, then -5, written as 5 pts below.
  // Rounding comes before the sign is read, so a gap that rounds to zero counts as above. With no
  // breakeven rate the result can't be negative, so the bar isn't drawn as below.
  const above = Math.round(((winRate ?? 0) - (breakeven ?? 0)) * 1000) / 10;
  // Only for the spoken label, since the mark itself is just a picture.
  const even = breakeven === null ? '' : `, breakeven at ${formatPercent(breakeven)}`;
  return (
    <div className={styles.winRate} data-find={dashKey('Win rate')}>
      <p>
        <span className="muted">Win rate</span> <b>{winRate === null ? '—' : formatPercent(winRate)}</b>
      </p>
      {winRate !== null && (
        <div role="img" aria-label={`Win rate ${formatPercent(winRate)}${even}`} className={styles.track}>
          <i className={classNames(above < 0 && styles.below)} style={{ width: `${winRate * 100}%` }} />
          {breakeven !== null && (
            <i className={styles.mark} style={{ left: `${breakeven * 100}%` }} title="Breakeven win rate" />
          )}
        </div>
      )}
      {winRate !== null && breakeven !== null && (
        <>
          <p className={classNames('muted small', styles.difference)}>
            {formatNumber(Math.abs(above))} pts {above < 0 ? 'below' : 'above'} breakeven
          </p>
          <p className={classNames('fitting muted small', styles.even)}>Breakeven at {formatPercent(breakeven)}</p>
        </>
      )}
    </div>
  );
}

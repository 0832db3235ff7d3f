/*
 * Draws a trade's worst and best open result as a bar split in proportion to their sizes, and
 * states the share of the best that the exit kept.
 */
import type { StoredTrade } from '../../shared/trades/trade';
import { formatCurrency, formatPercent } from '../../shared/values/format';
import { PathBar } from '../trades/detail/PathBar';
import styles from './ExcursionTrack.module.css';

/** How far the trade ran against and for the trader, and how much of the best it kept. */
export function ExcursionTrack({ trade }: { trade: StoredTrade }) {
  const { maxOpenLoss: heat, maxOpenProfit: room, grossPnl } = trade;
  const span = Math.abs(heat) + Math.abs(room);
  // Signs are dropped first: a heat of -100 and a room of 300 span 400, which puts zero at 25.
  // When both are 0 the split falls in the middle, which avoids dividing by zero, and the entry
  // mark is left out.
  const zero = span === 0 ? 50 : (Math.abs(heat) / span) * 100;
  // A gross result of 150 out of a room of 300 gives 0.5. Null for trades that didn't win or never
  // had an open profit.
  const kept = grossPnl > 0 && room > 0 ? grossPnl / room : null;
  return (
    <div className={styles.excursion} title="Worst (MAE) and best (MFE) open result while in the trade">
      <p className="muted">
        <span>
          MAE <span className="number fall">{formatCurrency(heat)}</span>
        </span>
        <span>
          MFE <span className="number gain">{formatCurrency(room)}</span>
        </span>
      </p>
      <PathBar
        label="Worst and best open result"
        risk={{ from: 0, to: zero }}
        reward={{ from: zero, to: 100 }}
        entry={span === 0 ? undefined : { at: zero }}
      >
        <span>
          {kept === null
            ? 'Exit efficiency applies to winning trades'
            : `${formatPercent(kept)} of the best open profit kept`}
        </span>
      </PathBar>
    </div>
  );
}

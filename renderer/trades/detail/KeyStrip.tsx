/*
 * Shows ticks per contract, duration and quantity in one strip, followed by the price path that
 * the caller passes as children.
 */
import type { ReactNode } from 'react';
import { ticksPerContract } from '../../../shared/trades/contracts';
import { durationSeconds } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatDuration, formatNumber } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import styles from './KeyStrip.module.css';

type KeyStripProps = {
  trade: StoredTrade;
  /** The price path. */
  children: ReactNode;
};

export function KeyStrip({ trade, children }: KeyStripProps) {
  // Null shows a dash, while 0 is a real result and shows as a number; hence the checks against
  // null below, which a plain truth test would get wrong.
  const ticks = ticksPerContract(trade);
  return (
    <section className={styles.keys}>
      <dl>
        <div>
          <dt>Ticks / contract</dt>
          <dd className={ticks === null ? 'none' : pnlClass(ticks)}>{ticks === null ? '—' : formatNumber(ticks)}</dd>
        </div>
        <div>
          <dt>Duration</dt>
          <dd>{formatDuration(durationSeconds(trade))}</dd>
        </div>
        <div>
          <dt>Quantity</dt>
          <dd>{formatNumber(trade.quantity)}</dd>
        </div>
      </dl>
      {children}
    </section>
  );
}

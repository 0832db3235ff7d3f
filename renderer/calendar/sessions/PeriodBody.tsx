import type { ReactNode } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { classNames } from '../../kit/styles/classNames';
import styles from './PeriodBody.module.css';
import { PeriodStats } from './PeriodStats';

type PeriodBodyProps = {
  trades: readonly StoredTrade[];
  /** Stands in for the figures when there are no trades. */
  empty: string;
  /** Parts that take the grid areas "record" and "screenshots". */
  children: ReactNode;
};

/** What a day or a week came to at the left, what the trader writes about it at the right. */
export function PeriodBody({ trades, empty, children }: PeriodBodyProps) {
  return (
    <div className={styles.scroll}>
      <div className={classNames(styles.body, trades.length === 0 && styles.empty)}>
        {trades.length > 0 ? <PeriodStats trades={trades} /> : <p className="muted">{empty}</p>}
        {children}
      </div>
    </div>
  );
}

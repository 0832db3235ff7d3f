/*
 * Places the R distribution and the session results together, handing both the same trades. The
 * memo skips a redraw only while all props keep their identity, so a list rebuilt on each render
 * would defeat it.
 */
import { memo } from 'react';
import type { SessionTime } from '../../../shared/time/sessionTimes';
import type { StoredTrade } from '../../../shared/trades/trade';
import { classNames } from '../../kit/styles/classNames';
import { RDistribution } from './RDistribution';
import { SessionResults } from './SessionResults';
import styles from './TradesInsights.module.css';

type TradesInsightsProps = {
  trades: readonly StoredTrade[];
  sessions: readonly SessionTime[];
  /** Short of room, beside a side panel. */
  narrow: boolean;
};

/** What the listed trades come to, under their table. */
export const TradesInsights = memo(function TradesInsights({ trades, sessions, narrow }: TradesInsightsProps) {
  // When narrow, the session card isn't mounted at all, so its grouping isn't computed either.
  return (
    <div className={classNames(styles.insights, narrow && styles.narrow)}>
      <RDistribution trades={trades} />
      {!narrow && <SessionResults trades={trades} sessions={sessions} />}
    </div>
  );
});

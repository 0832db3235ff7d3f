/*
 * Shows the longest runs of wins and losses, the run now under way, the longest run of losing
 * days, and what was paid in commissions. One call to streaks yields the runs: those of trades are
 * judged by the page's value function, and `days` goes in for the runs of days. Each run is shown
 * by its length and opens the trades or days it is made of. Commissions stay in dollars whatever
 * the unit.
 */
import { memo, useMemo } from 'react';
import { sumAmounts } from '../../../shared/stats/average';
import { streaks } from '../../../shared/stats/streaks';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, plural } from '../../../shared/values/format';
import { Row } from '../../journal/figures/Row';
import { useResultUnit } from '../../journal/resultUnit';
import { OverviewCard } from './OverviewCard';
import type { OverviewProps } from './overviewProps';
import { StreakCell } from './StreakCell';
import styles from './StreaksCard.module.css';
import { runGroup } from './tradeSpans';

export const StreaksCard = memo(function StreaksCard(props: OverviewProps) {
  const { counted, days, inDollars, beforeCommissions, show, openDay } = props;
  const { value, format } = useResultUnit();
  // `current` can be empty, and its row then shows a dash without tone or opener.
  const { winning, losing, current, losingDays } = useMemo(() => streaks(counted, value, days), [counted, value, days]);
  const { commissions } = inDollars.stats;
  const { tradingDays } = inDollars.performance;
  // Turns a cost into a negative amount, so 12.5 is written as -12.5. Subtracting from 0 keeps a
  // zero from becoming -0. While results are before commissions, a zero means that none are known
  // yet and shows as a dash; otherwise it is a real zero.
  const paid = (amount: number) => (beforeCommissions && amount === 0 ? '—' : formatCurrency(0 - amount));
  // Returns a handler instead of opening at once, so it can be called during render with the run
  // it should open later.
  const openRun = (kicker: string, run: readonly StoredTrade[]) => () => show(kicker, 'streak', [runGroup(run)], 0);
  // Undefined when there was no losing day, and so it serves as the test for the whole row. When
  // set, it is also the day opened first, with the rest of the run passed along.
  const [firstLosing] = losingDays.days;

  // The daily commission is the total ÷ trading days, so 90 over 6 days reads as -15. With no
  // trading days the row shows a dash and the division is not reached.
  return (
    <OverviewCard label="Streaks and discipline" title="Streaks & discipline">
      <div className={styles.runs}>
        <StreakCell
          label="Winning streak"
          hint="The most winning trades in a row."
          count={winning.length}
          total={format(sumAmounts(winning.map(value)))}
          tone="gain"
          onOpen={openRun('Winning streak', winning)}
        />
        <StreakCell
          label="Losing streak"
          hint="The most losing trades in a row (break-even trades end a streak)."
          count={losing.length}
          total={format(sumAmounts(losing.map(value)))}
          tone="fall"
          onOpen={openRun('Losing streak', losing)}
        />
      </div>
      <dl className="facts">
        <Row
          label="Current streak"
          hint="The run your latest trades are on: wins or losses in a row, up to the last trade closed."
          value={
            current ? plural(current.trades.length, current.kind, current.kind === 'win' ? 'wins' : 'losses') : '—'
          }
          tone={current ? (current.kind === 'win' ? 'pnl-positive' : 'pnl-negative') : undefined}
          onOpen={current ? openRun('Current streak', current.trades) : undefined}
        />
        <Row
          label="Losing days in a row"
          hint="The most trading days in a row that ended below 0."
          note={firstLosing && format(losingDays.result)}
          value={firstLosing ? plural(losingDays.days.length, 'day') : '—'}
          tone={firstLosing ? 'pnl-negative' : undefined}
          onOpen={firstLosing ? () => openDay(firstLosing, losingDays.days) : undefined}
        />
        <Row label="Commissions" hint="Commissions paid on these trades." value={paid(commissions)} />
        <Row
          label="Commissions per day"
          hint="Commissions per trading day."
          value={tradingDays === 0 ? '—' : paid(commissions / tradingDays)}
        />
      </dl>
    </OverviewCard>
  );
});

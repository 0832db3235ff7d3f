/*
 * Shows how much drawdown room each account has left, one meter per account. roomEntries supplies
 * the order, shares and tones, and the bars, hover texts and corner figure are all read from its
 * entries.
 */
import { NEAR } from '../../../shared/prop/room';
import { formatCurrency } from '../../../shared/values/format';
import { ChartBox } from '../../kit/charts/ChartBox';
import { Meter } from '../Meter';
import { AccountBars } from './AccountBars';
import { Corner } from './Corner';
import type { PropChartProps } from './propChart';
import styles from './RoomChart.module.css';
import { type RoomEntry, roomEntries, roomText } from './roomEntries';

export function RoomChart({ title, reports, onOpenAccount }: PropChartProps) {
  const entries = roomEntries(reports);
  // Relies on roomEntries putting the account with the least room at the end; another order would
  // put the wrong account in the corner. With no entries the corner is left out.
  const lowest = entries.at(-1);
  const bars = entries.map((entry) => ({
    report: entry.report,
    text: tipText(entry),
    bar: (
      <span className={styles.room}>
        <Meter label={entry.report.displayName} share={entry.share} tone={entry.tone} />
        <span className="muted number">{roomText(entry)}</span>
      </span>
    ),
  }));
  return (
    <ChartBox
      title={title}
      hint="How much of each account's allowed drawdown is left: green over half, amber under half, red under a quarter. Click an account to open it."
      corner={
        lowest && (
          <Corner label="Lowest" value={roomText(lowest)} tone={lowest.share < NEAR ? 'pnl-negative' : undefined} />
        )
      }
    >
      <AccountBars label="Drawdown room left by prop account" bars={bars} onOpen={onOpenAccount} />
    </ChartBox>
  );
}

function tipText({ report, breached, share }: RoomEntry): string {
  // A breach replaces both amount and percentage; otherwise a share of 0.376 reads as 38%.
  if (breached) return 'Drawdown breached';
  return `${formatCurrency(report.status.room)} of room (${Math.round(share * 100)}%)`;
}

/*
 * Shows up to three bars for an account: drawdown room, today's loss room and the profit target.
 * The amounts come from the report's status and rules, the fills from the room helpers, and the
 * small functions below choose the words. The daily bar needs status.daily, and the target bar
 * needs an evaluation that has a target.
 */
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import type { PropStatus } from '../../../shared/prop/propStatus';
import type { DayRoom } from '../../../shared/prop/replayAccount';
import { shareOf } from '../../../shared/prop/room';
import { formatCurrency, formatDay } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { Meter } from '../Meter';
import { dailyFill, drawdownFill, type MeterFill } from '../rooms';
import styles from './Gauges.module.css';

type DailyRoom = NonNullable<PropStatus['daily']>;

/** What is left of each limit, and what the target still asks for. */
export function Gauges({ report }: { report: PropAccountReport }) {
  const { rules, status } = report;
  const { room, closest, daily, profit, passedDay } = status;
  const target = rules.phase === 'evaluation' ? rules.profitTarget : null;
  return (
    <div className={styles.gauges}>
      <Gauge
        label="Drawdown room"
        fill={drawdownFill(report)}
        text={`${formatCurrency(room)} of ${formatCurrency(rules.drawdown)}`}
        note={closest ? closestNote(closest) : ''}
      />
      {daily && (
        <Gauge label="Daily loss room" fill={dailyFill(daily)} text={dailyText(daily)} note={dailyNote(daily)} />
      )}
      {target !== null && (
        <Gauge
          label="Profit target"
          fill={{ share: shareOf(profit, target) }}
          text={`${formatCurrency(Math.max(0, profit))} of ${formatCurrency(target)}`}
          note={targetNote(profit, target, passedDay)}
        />
      )}
    </div>
  );
}

/**
 * A negative room means that the day went through the threshold. The sign is turned because the
 * words already say below: -120 reads as $120.00 below.
 */
function closestNote({ room, day }: DayRoom): string {
  const on = `on ${formatDay(day)}`;
  return room < 0 ? `Went ${formatCurrency(-room)} below ${on}` : `Closest: ${formatCurrency(room)} ${on}`;
}

/**
 * Gains of the day can lift the room over the limit. With 1400 left on a limit of 1000, an amount
 * out of $1,000.00 would make no sense, so the gain is named instead.
 */
function dailyText({ room, limit }: DailyRoom): string {
  const left = formatCurrency(room);
  return room > limit ? `${left} left today, today's gain included` : `${left} of ${formatCurrency(limit)} left today`;
}

/**
 * A loss is told first, and at its lowest point even if the day has recovered. Without one, 600
 * left on a limit of 1000 means that the total room is the tighter bound.
 */
function dailyNote({ lost, room, limit }: DailyRoom): string {
  if (lost > 0) return `Down ${formatCurrency(lost)} at today's lowest`;
  return room < limit ? 'Capped by the total room left' : 'No loss today';
}

/**
 * The passed day is tested first, so an evaluation that later fell below its target still reads as
 * passed. A loss widens the gap: -200 against 3000 gives $3,200.00 to go, although the figure
 * under the bar stops at $0.00.
 */
function targetNote(profit: number, target: number, passedDay: string | null): string {
  if (passedDay !== null) return `Passed on ${formatDay(passedDay)}`;
  return profit >= target ? 'Reached' : `${formatCurrency(roundCents(target - profit))} to go`;
}

function Gauge({ label, fill, text, note }: { label: string; fill: MeterFill; text: string; note: string }) {
  return (
    <div>
      <p>
        <span>{label}</span>
        <span className="muted small">{note}</span>
      </p>
      <Meter label={label} {...fill} />
      <p className="muted small">{text}</p>
    </div>
  );
}

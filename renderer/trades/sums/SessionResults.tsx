/*
 * Draws a card that compares what the listed trades made in each session, as one row with a bar
 * per session. The trades that count in the current result unit are grouped by time, and the group
 * for all other times is split off and only mentioned in the header. The longest bar belongs to
 * the largest total by size, whether gain or loss. Without rows, a sentence tells why there are
 * none.
 */
import { useMemo } from 'react';
import { timeRows } from '../../../shared/stats/timeRows';
import type { SessionTime } from '../../../shared/time/sessionTimes';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatPercent, tradeCount } from '../../../shared/values/format';
import { NO_RISK } from '../../journal/noRisk';
import { useResultUnit } from '../../journal/resultUnit';
import { signed } from '../../journal/signed';
import { CutText } from '../../kit/rows/CutText';
import { classNames } from '../../kit/styles/classNames';
import { NOTHING_LISTED } from '../nothingListed';
import styles from './SessionResults.module.css';
import insight from './TradesInsights.module.css';

type SessionResultsProps = { trades: readonly StoredTrade[]; sessions: readonly SessionTime[] };

export function SessionResults({ trades, sessions }: SessionResultsProps) {
  const result = useResultUnit();
  const { rows, outside, counted } = useMemo(() => {
    // Inside the memo `counted` is the list of trades; outside it is only their number, which the
    // empty card needs to pick its sentence.
    const counted = result.counted(trades);
    const all = timeRows(counted, sessions, result.value, true);
    // Sessions without trades are dropped, and the row for other times never becomes a bar. Where
    // that row is missing, `outside` is 0.
    return {
      counted: counted.length,
      rows: all.filter((row) => !row.other && row.trades.length > 0),
      outside: all.find((row) => row.other)?.trades.length ?? 0,
    };
  }, [trades, sessions, result]);
  // Small totals stay short: a bar is as wide as the track from one dollar, or one R, on.
  const widest = Math.max(1, ...rows.map(({ total }) => Math.abs(total)));
  // With no rows, `first` and `leader` are undefined and the header shows neither the leader nor
  // the trades at other times. A tie keeps the earlier session, and among losses alone the
  // smallest leads: -20 beats -50.
  const [first] = rows;
  const leader = first && rows.reduce((best, row) => (row.total > best.total ? row : best), first);

  // Bars show size and leave the sign to the colour: totals of 300 and -150 give widths of 100%
  // and 50%.
  return (
    <section aria-label="Result by session" className={classNames('card', insight.card)}>
      <header>
        <h2>Result by session</h2>
        {leader && (
          <span className="muted small">
            {leader.range.label} leads
            {outside > 0 && ` · ${tradeCount(outside)} at other times`}
          </span>
        )}
      </header>
      {rows.length === 0 ? (
        <p className="muted">{noRows(trades.length, counted)}</p>
      ) : (
        <ul className={styles.sessions}>
          {rows.map(({ range, trades, winRate, total }) => (
            <li key={range.label}>
              <CutText>{range.label}</CutText>
              <span className="fitting muted small">
                <span>{tradeCount(trades.length)}</span>
                {winRate !== null && <span className={styles.won}>{` · ${formatPercent(winRate)} won`}</span>}
              </span>
              <span className={classNames(styles.track, total < 0 && styles.loss)}>
                <i style={{ width: `${(Math.abs(total) / widest) * 100}%` }} />
              </span>
              <span className={classNames('number', total < 0 ? 'fall' : 'gain')}>{signed(total, result.format)}</span>
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

/**
 * The order matters: an empty list also has nothing counted, so it must be tested first to get its
 * own sentence.
 */
function noRows(listed: number, counted: number): string {
  if (listed === 0) return NOTHING_LISTED;
  return counted === 0 ? NO_RISK : 'No trades in the sessions set in Settings.';
}

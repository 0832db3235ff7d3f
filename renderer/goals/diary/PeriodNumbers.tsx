/*
 * Sums up the trades of an entry: their number, result, R, win rate and breakeven share. The
 * figures follow the chosen result unit and are worked out again only when the trades, the R mode
 * or the unit change. Without trades a single line stands in their place.
 */
import { useMemo } from 'react';
import { performanceStats } from '../../../shared/stats/performanceStats';
import { summarize } from '../../../shared/stats/summarize';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatNumber, formatR, wholePercent } from '../../../shared/values/format';
import { useHasTrades } from '../../journal/dayTradeCount';
import { wholeR } from '../../journal/noRisk';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import styles from './Diary.module.css';

type PeriodNumbersProps = { days: readonly string[]; trades: readonly StoredTrade[] };

/** What a day's or a week's trades came to, beside what was written about them. */
export function PeriodNumbers({ days, trades }: PeriodNumbersProps) {
  const { unit, rMode, format } = useResultUnit();
  // The breakeven count is spread over the summary, so one object holds what both functions
  // return.
  const summary = useMemo(
    () => ({ ...summarize(trades, rMode, unit), breakeven: performanceStats(trades).breakeven }),
    [trades, rMode, unit],
  );
  const { result, winRate, breakeven } = summary;
  const r = wholeR(summary);
  // Tells a day whose trades were all filtered out from one that has none. As a hook it must run
  // before the early return.
  const hasTrades = useHasTrades(days);
  // Also keeps the breakeven share below from dividing by zero: 2 breakeven trades of 8 give 0.25.
  if (trades.length === 0) {
    return <p className="small muted">{hasTrades ? 'No trades match these filters' : 'No trades logged'}</p>;
  }
  // R gets its own row only beside dollars; in the R unit the result above is already in R.
  return (
    <dl className={styles.numbers}>
      <div>
        <dt>Trades</dt>
        <dd>{formatNumber(trades.length)}</dd>
      </div>
      <div>
        <dt>{unit === 'r' ? 'R' : 'P&L'}</dt>
        <dd className={result === null ? 'none' : pnlClass(result)}>{result === null ? '—' : format(result)}</dd>
      </div>
      {unit === 'dollars' && r !== null && (
        <div>
          <dt>R</dt>
          <dd className={pnlClass(r)}>{formatR(r)}</dd>
        </div>
      )}
      <div className="small">
        <dt>
          {winRate !== null && `WR ${wholePercent(winRate)} · `}BE {wholePercent(breakeven / trades.length)}
        </dt>
      </div>
    </dl>
  );
}

/*
 * Draws the figures of a period's trades, from counts and win rate down to a running P&L chart.
 * One memo computes them from the trades and the chosen result unit, and the markup formats them.
 * Two sets feed it: win rate and time in trades use the trades as given, while profit factor and
 * curve use those that the unit counts. At least one trade is expected, which PeriodBody ensures,
 * because the percentages divide by the number of trades.
 */
import { useMemo } from 'react';
import { sumOf } from '../../../shared/stats/average';
import { equityCurve } from '../../../shared/stats/equityCurve';
import { performanceStats } from '../../../shared/stats/performanceStats';
import { summarize } from '../../../shared/stats/summarize';
import { durationSeconds } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatDuration, formatNumber, formatR, formatRatio, wholePercent } from '../../../shared/values/format';
import { breakevenLeftOut } from '../../journal/breakevenLeftOut';
import { sourceOfR } from '../../journal/noRisk';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { simulatedNote } from '../../journal/simulatedNote';
import { classNames } from '../../kit/styles/classNames';
import { EquityChart } from './EquityChart';
import styles from './PeriodStats.module.css';

/** What a day's or a week's trades came to. */
export function PeriodStats({ trades }: { trades: readonly StoredTrade[] }) {
  const inUnit = useResultUnit();
  // Runs again when the list or the unit object is a new one, so a caller that builds a fresh
  // array on every render loses the saving.
  const { summary, leftOut, simulated, all, profitFactor, curve, seconds } = useMemo(() => {
    // Narrowed once, so that profit factor and curve rest on the same trades. If the curve has no
    // points, a sentence takes the chart's place.
    const counted = inUnit.counted(trades);
    return {
      summary: summarize(trades, inUnit.rMode, inUnit.unit),
      leftOut: breakevenLeftOut(trades, inUnit),
      simulated: simulatedNote(trades, inUnit),
      all: performanceStats(trades),
      profitFactor: performanceStats(counted, inUnit.value).profitFactor,
      curve: equityCurve(counted, inUnit.value),
      seconds: sumOf(trades.map(durationSeconds)),
    };
  }, [trades, inUnit]);
  // Divides by all the trades given, not by the counted ones: with 2 winners, 1 loser and 1
  // breakeven the shares are 0.5, 0.25 and 0.25. An empty list would give 0 / 0, which is NaN.
  const share = (count: number) => wholePercent(count / trades.length);
  const coverage = inUnit.coverage(trades);
  // Shown only beside the R figure, and so only in dollars and when the summary has an R that
  // isn't null.
  const source = sourceOfR(summary);

  return (
    <section className={styles.stats}>
      <dl>
        <div>
          <dt>Trades</dt>
          <dd>
            {formatNumber(summary.trades)}{' '}
            <span className="muted">
              ({summary.long} long · {summary.short} short)
            </span>
          </dd>
        </div>
        <div>
          <dt>Win rate</dt>
          <dd>
            <span className="gain">{share(all.winners)} W</span> <span className="fall">{share(all.losers)} L</span>{' '}
            <span className="muted">{share(all.breakeven)} BE</span>
          </dd>
        </div>
        <div>
          <dt>Profit factor</dt>
          <dd>{profitFactor === null ? <Missing /> : formatRatio(profitFactor)}</dd>
        </div>
        <div>
          <dt>Total</dt>
          <dd>
            {summary.result === null ? (
              <Missing />
            ) : (
              <span className={classNames('figure', pnlClass(summary.result))}>{inUnit.format(summary.result)}</span>
            )}
            {inUnit.unit === 'dollars' && summary.r !== null && (
              <>
                {' '}
                <span className={pnlClass(summary.r)}>{formatR(summary.r)}</span>
                {source && <span className="muted"> {source}</span>}
              </>
            )}
          </dd>
          {leftOut && <dd className="muted small">{leftOut}</dd>}
          {simulated && <dd className="muted small">{simulated}</dd>}
        </div>
        <div>
          <dt>Time in trades</dt>
          <dd>{formatDuration(seconds)}</dd>
        </div>
      </dl>
      <h3>Running P&L{coverage && <span className="muted"> · {coverage}</span>}</h3>
      <div className={styles.chart}>
        {curve.length > 0 ? (
          <EquityChart points={curve} />
        ) : (
          <p className="muted">Nothing to draw: none of these trades has a risk.</p>
        )}
      </div>
    </section>
  );
}

/**
 * Takes the place of a profit factor or total that is null. A figure of 0 passes the null checks
 * and is shown as a number.
 */
function Missing() {
  return <span className="none">—</span>;
}

/*
 * Draws a card that shows how the R of the listed trades spreads over bins, with an axis below the
 * bars and key figures beside them. One memoized call yields both the bins and the figures, so
 * they agree on the trades and on the R mode. The bars and the axis take their wording from the
 * same naming function, which goes by a bin's position in the list. When no trade has an R, a
 * sentence stands in place of the chart.
 */
import { useMemo } from 'react';
import { type RBin, rDistribution } from '../../../shared/stats/rDistribution';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatNumber, tradeCount } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import { classNames } from '../../kit/styles/classNames';
import { NOTHING_LISTED } from '../nothingListed';
import { EmptyMark } from '../table/emptyAsLine';
import styles from './RDistribution.module.css';
import { rText } from './rText';
import insight from './TradesInsights.module.css';

export function RDistribution({ trades }: { trades: readonly StoredTrade[] }) {
  const { rMode } = useResultUnit();
  const { bins, count, maxLoss, maxWin, averageWin, winToLoss } = useMemo(
    () => rDistribution(trades, rMode),
    [trades, rMode],
  );
  // Sets where zero falls on the axis: with 4 of 10 bins starting below 0 the columns are 4fr, 0
  // and 6fr, so "0R" sits in a column without width between losses and wins. This needs the bins
  // in ascending order.
  const losses = bins.filter(({ from }) => from < 0).length;
  return (
    <section aria-label="R distribution" className={classNames('card', insight.card)}>
      <header>
        <h2>R distribution</h2>
        <span className="badge" title="Average winning R ÷ average losing R">
          {winToLoss === null ? '—' : `${formatNumber(winToLoss)} win / loss`}
        </span>
      </header>
      {count === 0 ? (
        <p className="muted">{trades.length === 0 ? NOTHING_LISTED : 'No trades with a stop or risk.'}</p>
      ) : (
        <div className={styles.spread}>
          <div>
            <Bars bins={bins} count={count} />
            <div className={styles.axis} style={{ gridTemplateColumns: `${losses}fr 0 ${bins.length - losses}fr` }}>
              <span>{nameOf(0, bins)}</span>
              <span>0R</span>
              <span>{nameOf(bins.length - 1, bins)}</span>
            </div>
          </div>
          <dl>
            <Figure name="Max loss" r={maxLoss} />
            <Figure name="Avg win" r={averageWin} />
            <Figure name="Max win" r={maxWin} />
            <div>
              <dt>With R</dt>
              <dd>
                {formatNumber(count)} of {formatNumber(trades.length)}
              </dd>
            </div>
          </dl>
        </div>
      )}
    </section>
  );
}

/** The outermost bins hold what lies beyond them, too. */
function nameOf(place: number, bins: readonly RBin[]): string {
  // A place without a bin gets zero bounds, as destructuring undefined would throw.
  const { from, to } = bins[place] ?? { from: 0, to: 0 };
  // The first bin is named by its upper bound alone and the last by its lower one, so a last bin
  // from 3 to 4 mentions only the 3.
  if (place === 0) return `${rText(to)} or\u00a0less`;
  return place === bins.length - 1 ? `${rText(from)} or\u00a0more` : `${rText(from)} to ${rText(to)}`;
}

/** A bin with a single trade must still be seen beside one with hundreds. */
const LOWEST_BAR = 6;

function Bars({ bins, count }: { bins: readonly RBin[]; count: number }) {
  // Heights are shares of the fullest bin: if that holds 200, a bin of 50 gets 25%, and a bin of 1
  // gets 6% instead of 0.5%. An empty bin stays at 0. Inside the map, `count` is the bin's own and
  // hides the total.
  const highest = Math.max(1, ...bins.map((bin) => bin.count));
  return (
    <div role="img" aria-label={`R per trade for ${tradeCount(count)}`} className={styles.bars}>
      {bins.map(({ from, count }, place) => (
        <i
          key={from}
          className={from < 0 ? styles.loss : undefined}
          style={{ height: count === 0 ? 0 : `${Math.max(LOWEST_BAR, (count / highest) * 100)}%` }}
          title={`${nameOf(place, bins)}: ${tradeCount(count)}`}
        />
      ))}
    </div>
  );
}

/**
 * A null shows the empty mark without a colour; zero is coloured as a gain.
 */
function Figure({ name, r }: { name: string; r: number | null }) {
  return (
    <div>
      <dt>{name}</dt>
      <dd className={r === null ? undefined : r < 0 ? 'fall' : 'gain'}>{r === null ? <EmptyMark /> : rText(r)}</dd>
    </div>
  );
}

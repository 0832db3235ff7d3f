/*
 * Shows how deep and how long the running result fell, and how the return compares with that risk.
 * Depth and the trades behind it are worked out here from the counted trades, in the page's unit;
 * the length in days, Calmar and recovery come ready from the stats in that unit. Sharpe, Sortino
 * and the drawdown in R are taken from the dollar stats instead. Each ratio passes through
 * rateRatio, which gives the rating and the scale that the badge and cells show.
 */
import { memo, useMemo } from 'react';
import { drawdowns } from '../../../shared/stats/drawdowns';
import { MIN_OBSERVATIONS } from '../../../shared/stats/ratios';
import { formatPercent, formatR, formatRatio, plural } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { Hint } from '../../journal/figures/Hint';
import { Row } from '../../journal/figures/Row';
import { sourceOfR } from '../../journal/noRisk';
import { useResultUnit } from '../../journal/resultUnit';
import { fallText } from '../../journal/signed';
import { classNames } from '../../kit/styles/classNames';
import { OpenFigure } from './OpenFigure';
import { OverviewCard } from './OverviewCard';
import type { OverviewProps } from './overviewProps';
import { RatioCell } from './RatioCell';
import styles from './RiskCard.module.css';
import { RATINGS, RATIO_ISSUE_TEXT, rateRatio, ratioHint } from './ratings';
import { runGroup } from './tradeSpans';

export const RiskCard = memo(function RiskCard({
  counted,
  inDollars,
  inUnit,
  writeTotal,
  balance,
  show,
}: OverviewProps) {
  const { unit, value } = useResultUnit();
  // The running result begins here: at the starting balance in dollars, at 0 in R, where there is
  // no balance to take a share of.
  const start = unit === 'r' ? 0 : balance.start;
  // The shares can be null, and then the amount stands alone; otherwise the headline has the
  // percentage first and the amount in brackets. The trade lists feed the click handlers, and an
  // empty one disables the headline button or leaves the row without an opener.
  const { max, maxShare, maxTrades, current, currentShare, currentTrades } = useMemo(
    () => drawdowns(counted, start, value),
    [counted, start, value],
  );
  const { calmar, recoveryFactor, ratioDays, maxDrawdownDays } = inUnit.stats;
  // In R whatever the unit: without the trades that have no risk, their days would count as days off.
  const { maxDrawdownR, sharpe, sortino } = inDollars.stats;
  // The stats have no count of days in the form needed here, so the dollar trading days are added.
  // Taking both from inDollars keeps the day count on the same trades as Sharpe and Sortino.
  const basis = { ...inDollars.stats, days: inDollars.performance.tradingDays };
  const { rating, scale } = rateRatio('sharpe', sharpe, basis);
  // Used for the badge's tooltip and its hint mark alike: first what the ratio means, then its
  // scale.
  const sharpeHint = `${ratioHint('sharpe', inDollars.stats)} ${scale}`;
  const source = sourceOfR(basis);
  // Explains an absent Calmar only when too few days are the cause; a null with enough days gets
  // no reason. The leading space is needed because the text is added straight after a full
  // sentence.
  const calmarIssue = calmar === null && ratioDays < MIN_OBSERVATIONS ? ` ${RATIO_ISSUE_TEXT.fewDays}` : '';

  // The share is written as 0 - maxShare because a plain minus sign would turn a share of 0 into
  // -0, which a number format can show with a sign. A share of 0.12 goes in as -0.12. In the R
  // row, null and 0 both leave the tone off, but just null shows a dash. That row is left out when
  // the page is in R, where the headline is already in that unit.
  return (
    <OverviewCard
      label="Risk profile"
      title="Risk profile"
      find="Risk-adjusted"
      end={
        <span className="badge" title={sharpeHint}>
          Sharpe {sharpe === null ? '—' : formatRatio(sharpe)}
          {rating && <span className={styles[rating]}>{RATINGS[rating]}</span>}
          <Hint text={sharpeHint} />
        </span>
      }
    >
      <OpenFigure
        title="The biggest fall of the running result from a high to a later low. Click to open its trades."
        data-find={dashKey('Max drawdown')}
        disabled={maxTrades.length === 0}
        onClick={() => show('Max drawdown', 'drawdown', [runGroup(maxTrades)], 0)}
      >
        <b className={classNames('headline', max > 0 && 'fall')}>
          {maxShare === null ? (
            fallText(max, writeTotal)
          ) : (
            <>
              {formatPercent(0 - maxShare)} <small className={styles.amount}>({fallText(max, writeTotal)})</small>
            </>
          )}
        </b>
        <span className="muted small">Max drawdown</span>
      </OpenFigure>
      {source && sharpe !== null && <p className="muted small">Sharpe, Sortino {source}</p>}
      <dl className="facts">
        {unit === 'dollars' && (
          <Row
            label="Max drawdown (R)"
            hint="The biggest fall of the running R total, counting trades with a stop or risk."
            value={maxDrawdownR === null ? '—' : fallText(maxDrawdownR, formatR)}
            tone={maxDrawdownR ? 'pnl-negative' : undefined}
          />
        )}
        <Row
          label="Current drawdown"
          hint="How far the latest result is below its highest so far."
          note={currentShare === null ? undefined : formatPercent(currentShare)}
          value={fallText(current, writeTotal)}
          tone={current > 0 ? 'pnl-negative' : undefined}
          onOpen={
            currentTrades.length === 0
              ? undefined
              : () => show('Current drawdown', 'drawdown', [runGroup(currentTrades, 'Since the high · ')], 0)
          }
        />
        <Row
          label="Longest drawdown"
          hint="The longest time, in calendar days, from a high of the running result until it was back at that high (or until the last trade)."
          value={plural(maxDrawdownDays, 'day')}
        />
      </dl>
      <div className={styles.ratios}>
        <RatioCell
          label="Sortino"
          value={sortino}
          rated={rateRatio('sortino', sortino, basis)}
          meaning={ratioHint('sortino', inDollars.stats)}
        />
        <RatioCell
          label="Calmar"
          value={calmar}
          rated={rateRatio('calmar', calmar, basis)}
          meaning={`Yearly return ÷ max drawdown.${calmarIssue}`}
        />
        <RatioCell
          label="Recovery"
          value={recoveryFactor}
          rated={rateRatio('recovery', recoveryFactor, basis)}
          meaning="Recovery factor: total result ÷ max drawdown."
        />
      </div>
    </OverviewCard>
  );
});

/*
 * Shows the best and the worst day as two figures that open their trades, with the count of
 * winning days above and the average day and holding time below. The two days are picked from
 * `days`, and their trade counts are looked up in `byDay`. Win rate and daily average come ready
 * in the page's unit, while the holding time is averaged here from the trades. When there are no
 * extremes, a note takes the place of both figures.
 */
import { memo, useMemo } from 'react';
import { average } from '../../../shared/stats/average';
import { bestAndWorstDay } from '../../../shared/stats/bestAndWorstDay';
import type { DayResult } from '../../../shared/stats/dailyResults';
import { durationSeconds } from '../../../shared/trades/risk';
import { formatDay, formatDuration, formatNumber, tradeCount, wholePercent } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { longDate } from '../../journal/dateLabels';
import { Row } from '../../journal/figures/Row';
import { NO_RISK } from '../../journal/noRisk';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { signed } from '../../journal/signed';
import { CutText } from '../../kit/rows/CutText';
import { classNames } from '../../kit/styles/classNames';
import styles from './DayExtremesCard.module.css';
import { OpenFigure } from './OpenFigure';
import { OverviewCard } from './OverviewCard';
import type { OverviewProps } from './overviewProps';

export const DayExtremesCard = memo(function DayExtremesCard(props: OverviewProps) {
  const { trades, days, byDay, inUnit, limitDays, openDay } = props;
  const { format } = useResultUnit();
  const extremes = useMemo(() => bestAndWorstDay(days), [days]);
  // Kept in seconds and rounded to a whole one just before it is written. A null average shows as
  // a dash.
  const hold = useMemo(() => average(trades.map(durationSeconds)), [trades]);
  const { tradingDays } = inUnit.performance;
  // The head needs a number of winning days but has just the rate, so it multiplies back and
  // rounds: a rate of 0.6 over 15 trading days gives 9 / 15. Rounding also removes the small error
  // of a rate such as 1/3. A null rate counts as 0 wins and leaves the percentage out.
  const { dayWinRate, averageDaily } = inUnit.stats;

  // Draws either figure. The worst day is given its limits from limitDays, where a day without an
  // entry yields undefined and falls back to the empty list, so no warning appears; the best day
  // is called without limits. A click passes both extreme days to openDay, best first, whichever
  // was clicked. The check of `extremes` is there for the type: the figures are drawn only when it
  // is set, but the compiler can't see that from inside this function.
  const dayFigure = (kicker: string, { day, result }: DayResult, limits: readonly string[] = []) => (
    <OpenFigure
      className={styles.day}
      title={`Open the trades of ${longDate(day)}`}
      onClick={() => extremes && openDay(day, [extremes.best.day, extremes.worst.day])}
    >
      <span className={styles.kicker}>
        <span className="muted">{kicker}</span>
        {limits.length > 0 && (
          <span className="error small">
            <CutText>{`Over the daily loss limit · ${limits.join(', ')}`}</CutText>
          </span>
        )}
      </span>
      <b className={classNames('figure', pnlClass(result))}>{signed(result, format)}</b>
      <span className="muted small">
        {formatDay(day)} · {tradeCount(byDay.get(day)?.length ?? 0)}
      </span>
    </OpenFigure>
  );

  // Null averages get the tone of 0 and a dash as their text, so a missing figure is not coloured
  // as a gain or a loss.
  return (
    <OverviewCard
      label="Best and worst day"
      title="Best & worst day"
      find="Best & worst day"
      end={
        <span
          className={classNames('muted small', styles.won)}
          title="Days that ended in profit ÷ trading days."
          data-find={dashKey('Day win %')}
        >
          {formatNumber(Math.round((dayWinRate ?? 0) * tradingDays))} / {formatNumber(tradingDays)} win days
          {dayWinRate !== null && ` (${wholePercent(dayWinRate)})`}
        </span>
      }
    >
      {extremes ? (
        <>
          {dayFigure('Best day', extremes.best)}
          {dayFigure('Worst day', extremes.worst, limitDays.get(extremes.worst.day))}
        </>
      ) : (
        <p className="muted">{NO_RISK}</p>
      )}
      <dl className="facts">
        <Row
          label="Avg daily result"
          hint="Total result ÷ trading days."
          value={averageDaily === null ? '—' : format(averageDaily)}
          tone={pnlClass(averageDaily ?? 0)}
        />
        <Row
          label="Avg hold"
          hint="Average time from entry to the last exit."
          value={hold === null ? '—' : formatDuration(Math.round(hold))}
        />
      </dl>
    </OverviewCard>
  );
});

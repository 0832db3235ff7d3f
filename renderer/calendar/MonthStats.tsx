/*
 * Shows a month's result, its change from the month before, a curve of running daily results and
 * two lists of figures. One memo derives the numbers from the trades by day in the chosen unit;
 * monthFigures then turns them into figures, which isDayFigure splits between the two lists. The
 * caller holds the ids of the hidden figures. They are left out in normal use and come back with a
 * toggle while editing.
 */
import { useMemo } from 'react';
import type { MonthCompliance } from '../../shared/prop/monthCompliance';
import { dailyResults } from '../../shared/stats/dailyResults';
import { runningTotals } from '../../shared/stats/equityCurve';
import { monthDays } from '../../shared/stats/monthDays';
import { monthTrades } from '../../shared/stats/monthTrades';
import { summarize } from '../../shared/stats/summarize';
import type { TradesByDay } from '../../shared/stats/tradesByDay';
import { monthName, shiftMonth } from '../../shared/time/months';
import { formatR } from '../../shared/values/format';
import { roundCents } from '../../shared/values/money';
import { breakevenLeftOut } from '../journal/breakevenLeftOut';
import { monthLabel } from '../journal/dateLabels';
import { NO_RISK, sourceOfR } from '../journal/noRisk';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { signed } from '../journal/signed';
import { classNames } from '../kit/styles/classNames';
import { Compliance } from './Compliance';
import { MonthFigureRow } from './MonthFigureRow';
import styles from './MonthStats.module.css';
import type { MonthFigureId } from './monthFigureIds';
import { isDayFigure, monthFigures } from './monthFigures';
import { Sparkline } from './Sparkline';

type MonthStatsProps = {
  /** YYYY-MM */
  month: string;
  byDay: TradesByDay;
  /**
   * A date that begins with YYYY-MM. Its first seven characters are compared with the month as
   * text, so with 2024-03-15 the month 2024-03 is marked "so far" and 2024-02 is not.
   */
  today: string;
  onOpenDay: (day: string) => void;
  /** Null when no prop account traded in the month. */
  compliance: MonthCompliance | null;
  /** Shows every figure with a toggle. */
  editing?: boolean;
  hiddenFigures?: readonly MonthFigureId[];
  /**
   * Without it the toggles still appear while editing, but pressing them changes nothing.
   */
  onFigureHiddenChange?: (figure: MonthFigureId, hidden: boolean) => void;
};

/**
 * One array shared by all renders that get no hiddenFigures, instead of a new one each time. It
 * must stay empty, as a default for everyone.
 */
const NONE: readonly MonthFigureId[] = [];

/** What a month came to: its result, how it got there, and its days. */
export function MonthStats(props: MonthStatsProps) {
  const { month, byDay, today, onOpenDay, compliance } = props;
  const { editing = false, hiddenFigures = NONE, onFigureHiddenChange } = props;
  const inUnit = useResultUnit();
  const { unit, format } = inUnit;
  // The whole inUnit object is a dependency, so the memo holds only as long as the hook returns
  // the same object. The curve adds up results per day, not per trade.
  const { summary, days, previous, curve, leftOut } = useMemo(() => {
    const { unit, rMode, value } = inUnit;
    const trades = monthTrades(byDay, month);
    return {
      summary: summarize(trades, rMode, unit),
      days: monthDays(byDay, month, rMode, unit),
      previous: summarize(monthTrades(byDay, shiftMonth(month, -1)), rMode, unit),
      curve: runningTotals(dailyResults(trades, value).map(({ result }) => result)),
      leftOut: breakevenLeftOut(trades, inUnit),
    };
  }, [byDay, month, inUnit]);

  const title = monthLabel(month);
  const { result, r } = summary;
  const source = sourceOfR(summary);
  // Null if either month has no result, so a missing result is never compared as if it were 0.
  // Rounding drops the residue of the subtraction: 0.3 - 0.1 gives 0.19999999999999998, which
  // should read 0.2. A month before without any trades is ruled out below by its trade count.
  const change = result === null || previous.result === null ? null : roundCents(result - previous.result);
  // While editing, every figure passes, since a hidden one could not be switched on again if its
  // row were gone.
  const figures = monthFigures(summary, days, format).filter(({ id }) => editing || !hiddenFigures.includes(id));
  // Called once for each list: false picks the general figures, true the four that stand in cells.
  // Both keep the order that monthFigures gives.
  const rowsOf = (inCells: boolean) =>
    figures
      .filter(({ id }) => isDayFigure(id) === inCells)
      .map((figure) => (
        <MonthFigureRow
          key={figure.id}
          figure={figure}
          onOpenDay={onOpenDay}
          hidden={hiddenFigures.includes(figure.id)}
          onHiddenChange={editing ? (hidden) => onFigureHiddenChange?.(figure.id, hidden) : undefined}
        />
      ));

  // With no trades a sentence replaces both lists, except while editing, where the toggles must
  // stay within reach. The curve needs at least two values. NO_RISK appears when there are trades
  // but their result is null.
  return (
    <section className={classNames('card pane', styles.stats)} aria-label={`${title} figures`}>
      <header>
        <h2>Month {inUnit.title.replace(/^./, (first) => first.toLowerCase())}</h2>
        <span className="badge">{title}</span>
      </header>
      <b className={classNames('headline', styles.result, pnlClass(result ?? 0))}>
        {result === null ? '—' : format(result)}
      </b>
      <p className={classNames('muted small', styles.side)}>
        {unit === 'dollars' && r !== null && (
          <span>
            <span className={classNames('badge', r >= 0 ? 'gain' : 'fall')}>{formatR(r)}</span>
            {source && ` ${source}`}
          </span>
        )}
        {change !== null && previous.trades > 0 && (
          <span title={`Change from ${monthLabel(shiftMonth(month, -1))}`}>
            {signed(change, format)} {month >= today.slice(0, 7) && 'so far '}vs {monthName(shiftMonth(month, -1))}
          </span>
        )}
      </p>
      {leftOut && <p className="muted small">{leftOut}</p>}
      {result === null && summary.trades > 0 && <p className="muted small">{NO_RISK}</p>}
      {curve.length > 1 && <Sparkline values={curve} />}
      {summary.trades === 0 && !editing ? (
        <p className={classNames('muted', styles.empty)}>No trades in {title}.</p>
      ) : (
        <>
          <dl className={classNames('facts', styles.facts)}>{rowsOf(false)}</dl>
          <dl className={styles.cells}>{rowsOf(true)}</dl>
        </>
      )}
      {compliance && <Compliance month={compliance} />}
    </section>
  );
}

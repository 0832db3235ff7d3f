/*
 * Draws one cell of the month's grid from a day's summary, which is missing when nothing was
 * traded; the cell then shows its date alone but still opens the session. The result sets the
 * colour class and tint its strength, handed to the style sheet as a percentage. The compact form
 * puts a trade count under the result, the full form a list of three figures.
 */
import type { CalendarDay } from '../../shared/stats/calendarRows';
import { formatNumber, tradeCount, wholePercent } from '../../shared/values/format';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { classNames } from '../kit/styles/classNames';
import { CellResult } from './CellResult';
import styles from './MonthCalendar.module.css';
import { openCell } from './openCell';

type DayCellProps = CalendarDay & {
  isToday: boolean;
  /** Its session record holds something. */
  noted: boolean;
  /**
   * Chooses between the count inside the result's button and the list below it; the two are never
   * drawn together.
   */
  compact: boolean;
  onOpenTrades: (day: string) => void;
  /**
   * Both handlers are gathered into open by the rest pattern, apart from the fields that are
   * drawn.
   */
  onOpenSession: (day: string) => void;
};

/** A day of the month: its session opens from everywhere in it, its trades from its result. */
export function DayCell({ day, inMonth, summary, tint, isToday, noted, compact, ...open }: DayCellProps) {
  const { format } = useResultUnit();
  // A day without trades and a result of null are both toned as 0, though CellResult shows the
  // null as a dash.
  const tone = pnlClass(summary?.result ?? 0);
  // The date is cut from the day's text, so 2024-03-07 gives 07 and Number drops the zero. The
  // drawdown is held as a positive amount and shown with a minus: 250 is formatted as -250, while
  // 0 or a missing one becomes a dash. A win rate of 0 is a real figure, so only null gives the
  // dash there.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a cell of the grid around it
    <div
      role="gridcell"
      tabIndex={0}
      title="Open this day's session notes"
      className={classNames(
        styles.day,
        !inMonth && styles.outside,
        isToday && styles.today,
        tone === 'pnl-positive' && styles.gain,
        tone === 'pnl-negative' && styles.fall,
      )}
      style={{ '--share': `${tint}%` }}
      aria-current={isToday ? 'date' : undefined}
      {...openCell(() => open.onOpenSession(day))}
    >
      <span className={styles.date}>
        {Number(day.slice(8))}
        {noted && <span role="img" aria-label="Has session notes" className={styles.noted} />}
      </span>
      {summary && (
        <button type="button" title="Show this day's trades" onClick={() => open.onOpenTrades(day)}>
          <CellResult result={summary.result} />
          {compact && (
            <small>
              <span className={styles.exact}>{tradeCount(summary.trades)}</span>
              <span className={styles.short}>{formatNumber(summary.trades)} tr</span>
            </small>
          )}
        </button>
      )}
      {summary && !compact && (
        <dl>
          <div>
            <dt>{summary.trades === 1 ? 'trade' : 'trades'}</dt>
            <dd>{formatNumber(summary.trades)}</dd>
          </div>
          <div>
            <dt>win</dt>
            <dd>{summary.winRate === null ? '—' : wholePercent(summary.winRate)}</dd>
          </div>
          <div>
            <dt>max DD</dt>
            <dd>{summary.resultDrawdown ? format(-summary.resultDrawdown) : '—'}</dd>
          </div>
        </dl>
      )}
    </div>
  );
}

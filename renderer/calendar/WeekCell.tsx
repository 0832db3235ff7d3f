/*
 * Draws the cell that closes a week's row, with the result, its R and the number of trades. The
 * handlers from openCell make the whole cell act as a button: a click, or Enter or Space while the
 * cell itself has the focus, calls onOpen with the week.
 */
import type { DaySummary } from '../../shared/stats/summarize';
import { formatNumber, formatR, tradeCount } from '../../shared/values/format';
import { wholeR } from '../journal/noRisk';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { classNames } from '../kit/styles/classNames';
import { CellResult } from './CellResult';
import styles from './MonthCalendar.module.css';
import { openCell } from './openCell';

type WeekCellProps = {
  /** The Monday that names it. */
  week: string;
  total: DaySummary;
  noted: boolean;
  /**
   * Shortens the trade count, so that three trades read "3 tr".
   */
  compact: boolean;
  onOpen: (week: string) => void;
};

/** What a week came to, at the end of its row; opens the week. */
export function WeekCell({ week, total, noted, compact, onOpen }: WeekCellProps) {
  const { unit } = useResultUnit();
  // A week without trades shows a dash in place of its figures, yet keeps its notes marker and can
  // still be opened.
  const { trades, result } = total;
  // May be null, and the line for R is then left out. It is also left out when the unit is not
  // dollars.
  const r = wholeR(total);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a cell of the grid around it
    <div
      role="gridcell"
      tabIndex={0}
      title="Open this week's notes"
      className={styles.week}
      {...openCell(() => onOpen(week))}
    >
      <span className={styles.date}>
        {noted && <span role="img" aria-label="Has weekly notes" className={styles.noted} />}
      </span>
      {trades === 0 ? (
        <span className="none">—</span>
      ) : (
        <>
          <CellResult result={result} />
          {unit === 'dollars' && r !== null && (
            <small className={classNames('number', pnlClass(r))}>{formatR(r)}</small>
          )}
          <small>{compact ? `${formatNumber(trades)} tr` : tradeCount(trades)}</small>
        </>
      )}
    </div>
  );
}

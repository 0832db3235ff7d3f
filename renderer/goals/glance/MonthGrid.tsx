/*
 * Draws a button for each given month with its short name and signed result. A month without an
 * entry in results is disabled and shows a dash.
 */
import type { Goal } from '../../../shared/goals/goals';
import { signedMoney } from '../../../shared/goals/goalTexts';
import { monthName } from '../../../shared/time/months';
import { monthLabel } from '../../journal/dateLabels';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import cells from './cells.module.css';
import styles from './MonthGrid.module.css';
import type { PeriodResults } from './periodResults';

type MonthGridProps = {
  /**
   * As YYYY-MM, the form of the keys in results; today.startsWith(month) relies on it too, so
   * 2026-06-10 marks 2026-06 as current.
   */
  months: readonly string[];
  results: PeriodResults;
  goal: Pick<Goal, 'unit'>;
  today: string;
  onOpen: (month: string) => void;
};

/** The months of a year with their results. */
export function MonthGrid({ months, results, goal, today, onOpen }: MonthGridProps) {
  return (
    <div className={styles.months}>
      {months.map((month) => {
        const result = results.get(month);
        // The title keeps the full amount, while the cell drops even cents to save room: +$250.00
        // becomes +$250, and +$250.50 stays. A result of 0 still gets a text.
        const text = result === undefined ? undefined : signedMoney(goal, result);
        return (
          <button
            key={month}
            type="button"
            title={text === undefined ? monthLabel(month) : `${monthLabel(month)}: ${text}`}
            aria-current={today.startsWith(month) ? 'date' : undefined}
            className={classNames(cells.cell, result !== undefined && pnlClass(result))}
            disabled={result === undefined}
            onClick={() => onOpen(month)}
          >
            <span className="muted">{monthName(month).slice(0, 3)}</span>
            <span className="number">{text?.replace('.00', '') ?? '—'}</span>
          </button>
        );
      })}
    </div>
  );
}

/*
 * Draws one month as a grid of day buttons under a row of weekday letters. monthCells supplies
 * blanks and days in the same week order as the heads, which keeps each day in its column. The
 * results map decides the rest of a cell: its colour, its text and whether it opens.
 */
import { monthName } from '../../../shared/time/months';
import type { WeekStart } from '../../../shared/time/weeks';
import { formatDay } from '../../../shared/values/format';
import { weekdayHeads } from '../../journal/dateLabels';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import cells from './cells.module.css';
import styles from './DayGrid.module.css';
import { monthCells } from './monthCells';
import type { PeriodResults } from './periodResults';

type DayGridProps = {
  /** YYYY-MM */
  month: string;
  /** Coloured cells alone, under the month's name. */
  small: boolean;
  weekStart: WeekStart;
  /**
   * Looked up by day as YYYY-MM-DD. The map may hold days of other months, as a quarter shares one
   * map among its three grids.
   */
  results: PeriodResults;
  textOf: (result: number) => string;
  today: string;
  onOpen: (day: string) => void;
};

/** The days of a month, each in the colour of its result. */
export function DayGrid({ month, small, weekStart, results, textOf, today, onOpen }: DayGridProps) {
  // The full heads serve as keys, since the single letters shown can repeat, as T does for Tuesday
  // and Thursday.
  const heads = weekdayHeads(weekStart, true);
  return (
    <div className={classNames(styles.month, small && styles.small)}>
      {small && <h3>{monthName(month).slice(0, 3)}</h3>}
      <div className={styles.days}>
        {heads.map((head) => (
          <span key={head} aria-hidden>
            {head.slice(0, 1)}
          </span>
        ))}
        {monthCells(month, weekStart).map((day, place) => {
          // biome-ignore lint/suspicious/noArrayIndexKey: the blanks before the first never move
          if (day === null) return <span key={place} />;
          // Undefined means that the day has no result, which disables its button. A result of 0
          // is still a result, so the checks compare with undefined and such a day can be opened.
          const result = results.get(day);
          const text = result === undefined ? formatDay(day) : `${formatDay(day)}: ${textOf(result)}`;
          return (
            <button
              key={day}
              type="button"
              title={text}
              aria-label={text}
              aria-current={day === today ? 'date' : undefined}
              className={classNames(cells.cell, result !== undefined && pnlClass(result))}
              disabled={result === undefined}
              onClick={() => onOpen(day)}
            >
              {!small && Number(day.slice(8))}
            </button>
          );
        })}
      </div>
    </div>
  );
}

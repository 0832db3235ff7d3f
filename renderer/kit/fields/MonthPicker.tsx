/*
 * Draws a month as a table of day buttons and reports the one clicked. The state `current` decides
 * both the month on show and the one day that Tab can reach; keys and header buttons change it,
 * and the table is worked out anew from it. Moving about chooses nothing: `onChoose` is called by
 * a click on a day alone, which Enter on a focused day also causes.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { MONTHS } from '../../../shared/time/dateFormat';
import { addMonths, firstOfMonth } from '../../../shared/time/months';
import { addDays, weekdayOf } from '../../../shared/time/tradingDay';
import { WEEKDAY_LABELS } from '../../../shared/time/weekdays';
import { formatDay } from '../../../shared/values/format';
import { IconButton } from '../buttons/IconButton';
import { useDisplay } from '../display/DisplayProvider';
import { focusPlace } from '../focus/focusPlace';
import styles from './MonthPicker.module.css';

type MonthPickerProps = {
  /** YYYY-MM-DD; the month on show at first is the one around it. */
  start: string;
  /**
   * May be empty; then no day is marked as pressed and the keyboard starts on the table instead of
   * a day.
   */
  chosen: string;
  onChoose: (day: string) => void;
};

/**
 * Five rows are too few when a long month begins late in the week: 6 days before it and 31 of its
 * own make 37, more than 35 cells.
 */
const WEEKS = [0, 1, 2, 3, 4, 5];

/** One month of days. The arrow keys go by day and week, Page Up and Page Down by month. */
export function MonthPicker({ start, chosen, onChoose }: MonthPickerProps) {
  const [current, setCurrent] = useState(start);
  const grid = useRef<HTMLTableElement>(null);
  // The keyboard goes where the keys lead; the two buttons keep it.
  const isMoving = useRef(false);
  // Weekdays count from Sunday as 0, as the column labels below do.
  const weekStart = useDisplay().weekStart === 'sunday' ? 0 : 1;

  // biome-ignore lint/correctness/useExhaustiveDependencies: where the keyboard starts
  useEffect(() => {
    // Looks for the chosen day among the cells drawn. The arrow keys work from the table too,
    // since it listens for them itself, and count from `start`.
    const day = grid.current?.querySelector<HTMLElement>(`[data-day="${chosen}"]`);
    if (day) day.focus();
    // Not on today: another Enter would choose it.
    else if (grid.current) focusPlace(grid.current);
  }, []);
  // Runs after the new month is drawn, so the button of a day beyond the old table exists by now.
  // After a click on a header button the mark is false, and the focus stays there for the next
  // click.
  useEffect(() => {
    if (isMoving.current) grid.current?.querySelector<HTMLElement>(`[data-day="${current}"]`)?.focus();
    isMoving.current = false;
  }, [current]);

  const move = (event: KeyboardEvent) => {
    const day = dayAfterKey(event.key, current);
    if (day === null) return;
    event.preventDefault();
    // The menu around it would move its own focus.
    event.stopPropagation();
    // Set before the state changes, because the effect that follows the drawing reads it.
    isMoving.current = true;
    setCurrent(day);
  };

  const month = current.slice(0, 7);
  const begin = firstOfMonth(current);
  // Goes back from the first of the month to the start of its week. With weeks from Monday, 1
  // March 2026 is a Sunday: (0 - 1 + 7) % 7 = 6, so the table begins on 23 February. Without the 7
  // the remainder would be -1 and the table would begin after the first.
  const first = addDays(begin, -((weekdayOf(begin) - weekStart + 7) % 7));
  const title = `${MONTHS[Number(month.slice(5)) - 1]} ${month.slice(0, 4)}`;
  return (
    <section className={styles.month}>
      <header>
        <IconButton icon={ChevronLeft} label="Previous month" onClick={() => setCurrent(addMonths(current, -1))} />
        <b aria-live="polite">{title}</b>
        <IconButton icon={ChevronRight} label="Next month" onClick={() => setCurrent(addMonths(current, 1))} />
      </header>
      <table ref={grid} aria-label={title} onKeyDown={move}>
        <thead>
          <tr>
            {[0, 1, 2, 3, 4, 5, 6].map((column) => (
              <th key={column} scope="col">
                {WEEKDAY_LABELS[(column + weekStart) % 7]?.slice(0, 2)}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {WEEKS.map((week) => (
            <tr key={week}>
              {[0, 1, 2, 3, 4, 5, 6].map((column) => {
                const day = addDays(first, week * 7 + column);
                return (
                  <td key={day}>
                    <button
                      type="button"
                      data-day={day}
                      data-outside={day.startsWith(month) ? undefined : true}
                      aria-label={formatDay(day)}
                      aria-pressed={day === chosen}
                      tabIndex={day === current ? 0 : -1}
                      onClick={() => onChoose(day)}
                    >
                      {Number(day.slice(8))}
                    </button>
                  </td>
                );
              })}
            </tr>
          ))}
        </tbody>
      </table>
    </section>
  );
}

/**
 * Null means the key is not ours: `move` then leaves the event alone, so Tab and Enter keep their
 * usual effect.
 */
function dayAfterKey(key: string, day: string): string | null {
  switch (key) {
    case 'ArrowLeft':
      return addDays(day, -1);
    case 'ArrowRight':
      return addDays(day, 1);
    case 'ArrowUp':
      return addDays(day, -7);
    case 'ArrowDown':
      return addDays(day, 7);
    case 'PageUp':
      return addMonths(day, -1);
    case 'PageDown':
      return addMonths(day, 1);
    default:
      return null;
  }
}

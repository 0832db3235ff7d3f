import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { calendarRows } from '../../shared/stats/calendarRows';
import type { TradesByDay } from '../../shared/stats/tradesByDay';
import { monthLabel, weekdayHeads } from '../journal/dateLabels';
import { useResultUnit } from '../journal/resultUnit';
import { IconButton } from '../kit/buttons/IconButton';
import { useDisplay } from '../kit/display/DisplayProvider';
import { moveByArrow } from '../kit/focus/moveByArrow';
import { classNames } from '../kit/styles/classNames';
import { DayCell } from './DayCell';
import styles from './MonthCalendar.module.css';
import { MonthSummary } from './MonthSummary';
import { WeekCell } from './WeekCell';

type MonthCalendarProps = {
  /** YYYY-MM */
  month: string;
  onStep: (months: -1 | 1) => void;
  byDay: TradesByDay;
  today: string;
  showWeekends: boolean;
  onOpenTrades: (day: string) => void;
  onOpenSession: (day: string) => void;
  notedDays: ReadonlySet<string>;
  /** Takes the Monday that names the week. */
  onOpenWeek: (week: string) => void;
  notedWeeks: ReadonlySet<string>;
  /** For a small box among others: fewer figures in each day, and the month's own above them. */
  compact?: boolean;
  /** Stands at the end of the head. */
  tools?: ReactNode;
};

/** A month of trading days, each week with its total. Fills its box. */
export function MonthCalendar(props: MonthCalendarProps) {
  const { month, onStep, byDay, today, showWeekends, notedDays, notedWeeks, compact = false, tools } = props;
  const { unit, rMode } = useResultUnit();
  const { weekStart, fullWeeks } = useDisplay();
  const rows = useMemo(
    () => calendarRows(byDay, month, { showWeekends, fullWeeks, weekStart, rMode, unit }),
    [byDay, month, showWeekends, fullWeeks, weekStart, rMode, unit],
  );
  const title = monthLabel(month);
  const heads = weekdayHeads(weekStart, showWeekends);

  return (
    <section
      className={classNames('card pane', styles.month, compact ? styles.compact : styles.full)}
      aria-label={title}
    >
      <header>
        <IconButton small icon={ChevronLeft} label="Previous month" onClick={() => onStep(-1)} />
        <h2>{title}</h2>
        <IconButton small icon={ChevronRight} label="Next month" onClick={() => onStep(1)} />
        {compact && <MonthSummary byDay={byDay} month={month} />}
        {tools && <div className={styles.tools}>{tools}</div>}
      </header>
      {/* biome-ignore lint/a11y/useSemanticElements: a table can't share its height among its rows */}
      <div
        role="grid"
        aria-label={title}
        className={styles.weeks}
        style={{ '--days': heads.length }}
        onKeyDown={moveByArrow}
      >
        {/* biome-ignore lint/a11y/useSemanticElements: as above */}
        <div role="row" className={styles.row} tabIndex={-1}>
          {[...heads, compact ? 'Wk' : 'Week'].map((head) => (
            // biome-ignore lint/a11y/useSemanticElements: as above
            <span key={head} role="columnheader" className={styles.head} tabIndex={-1}>
              {head}
            </span>
          ))}
        </div>
        {rows.map(({ week, days, total }, row) => (
          // biome-ignore lint/a11y/useSemanticElements: as above
          // biome-ignore lint/suspicious/noArrayIndexKey: the cells stay from month to month, which draws it sooner
          <div key={row} role="row" className={styles.row} tabIndex={-1}>
            {days.map((day, place) =>
              day ? (
                <DayCell
                  key={heads[place]}
                  {...day}
                  isToday={day.day === today}
                  noted={notedDays.has(day.day)}
                  compact={compact}
                  onOpenTrades={props.onOpenTrades}
                  onOpenSession={props.onOpenSession}
                />
              ) : (
                <span key={heads[place]} />
              ),
            )}
            <WeekCell
              week={week}
              total={total}
              noted={notedWeeks.has(week)}
              compact={compact}
              onOpen={props.onOpenWeek}
            />
          </div>
        ))}
      </div>
    </section>
  );
}

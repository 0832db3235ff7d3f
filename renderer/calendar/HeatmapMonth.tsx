/*
 * Draws one month of the year's heatmap: its name, a small cell for each day and its total. The
 * days come in whole weeks from monthWeeks, and cell decides for each whether it is a blank, an
 * idle day or a button. The tip is not kept here: a cell reports its text and place through onTip,
 * and null when the pointer leaves. As the component is memoized, the parent must pass the same
 * functions and year again for that to save any drawing.
 */
import { memo, type PointerEvent } from 'react';
import type { DayValue, YearDays } from '../../shared/stats/yearDays';
import { MONTHS } from '../../shared/time/dateFormat';
import { monthPlace } from '../../shared/time/months';
import { monthWeeks } from '../../shared/time/monthWeeks';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { useDisplay } from '../kit/display/DisplayProvider';
import { classNames } from '../kit/styles/classNames';
import type { ShownTip } from './DayTip';
import { heatmapTip } from './heatmapTip';
import styles from './YearHeatmap.module.css';

type HeatmapMonthProps = {
  month: string;
  year: YearDays;
  showWeekends: boolean;
  isCurrent: boolean;
  onOpenDay: (day: string) => void;
  /**
   * Without it the month's name is plain text instead of a button.
   */
  onOpenMonth?: (month: string) => void;
  onTip: (tip: ShownTip | null) => void;
};

/** Kept as drawn while a tip comes and goes. */
export const HeatmapMonth = memo(function HeatmapMonth(props: HeatmapMonthProps) {
  const { month, year, showWeekends, isCurrent, onOpenDay, onOpenMonth, onTip } = props;
  const { format, formatShort } = useResultUnit();
  const weeks = monthWeeks(month, showWeekends, useDisplay().weekStart);
  const name = MONTHS[monthPlace(month)];
  const total = year.totals.get(month);

  const cell = (day: string) => {
    // The first and last weeks reach into the neighbouring months. Those days keep an empty
    // element, so that the others stay in their columns.
    if (!day.startsWith(month)) return <i key={day} />;
    const value = year.days.get(day);
    const text = heatmapTip(day, value, format);
    const showTip = ({ currentTarget }: PointerEvent) => {
      // Measured as the pointer enters, since scrolling moves the cell. The point is the middle of
      // the cell's top edge, counted from the window's corner.
      const { left, width, top } = currentTarget.getBoundingClientRect();
      onTip({ text, x: left + width / 2, y: top });
    };
    const hover = { onPointerEnter: showTip, onPointerLeave: () => onTip(null) };
    // A day without trades has a tip but nothing to open, so it is no button.
    if (!value) return <i key={day} className={styles.idle} {...hover} />;
    // The colour's strength starts at 30 so that a small result can still be seen: with a scale of
    // 1000, a net of 500 gives 30 + 35 = 65%, and a net of -1000 gives the full 100%. The sign
    // shows only in the class from toneOf.
    return (
      <button
        key={day}
        type="button"
        aria-label={text}
        className={classNames(styles.traded, toneOf(value))}
        style={{ '--share': `${Math.round(30 + (70 * Math.abs(value.net ?? 0)) / year.scale)}%` }}
        onClick={() => onOpenDay(day)}
        {...hover}
      />
    );
  };

  // The year stands over January alone: 2024-01 shows 2024, other months leave the line empty but
  // in place.
  return (
    <div className={classNames(styles.month, isCurrent && styles.current)} style={{ '--weeks': weeks.length }}>
      <span className={styles.year}>{month.endsWith('-01') && month.slice(0, 4)}</span>
      {onOpenMonth ? (
        <button
          type="button"
          title="Show this month in the calendar"
          className={styles.name}
          onClick={() => onOpenMonth(month)}
        >
          {name}
        </button>
      ) : (
        <span className={styles.name}>{name}</span>
      )}
      <div className={styles.days}>{weeks.flatMap(({ days }) => days.map(cell))}</div>
      <MonthTotal total={total} format={formatShort} />
    </div>
  );
});

function MonthTotal({ total, format }: { total: number | undefined; format: (result: number) => string }) {
  // Undefined means the month has no total, and the empty span keeps its place. A total of 0 is
  // written out, without a colour.
  if (total === undefined) return <span className={styles.total} aria-hidden />;
  return <span className={classNames('number', styles.total, total !== 0 && pnlClass(total))}>{format(total)}</span>;
}

function toneOf({ net }: DayValue) {
  // Catches a net of 0 and a missing one alike, before the sign is asked for.
  if (!net) return styles.flat;
  return net > 0 ? styles.gain : styles.fall;
}

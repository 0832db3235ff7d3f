import { useCallback, useMemo, useState } from 'react';
import type { TradesByDay } from '../../shared/stats/tradesByDay';
import { yearDays } from '../../shared/stats/yearDays';
import { monthsEnding } from '../../shared/time/months';
import { weekdayHeads } from '../journal/dateLabels';
import { useResultUnit } from '../journal/resultUnit';
import { useDisplay } from '../kit/display/DisplayProvider';
import { useOneStop } from '../kit/focus/useOneStop';
import { classNames } from '../kit/styles/classNames';
import { DayTip, type ShownTip } from './DayTip';
import { HeatmapMonth } from './HeatmapMonth';
import { HeatmapSummary } from './HeatmapSummary';
import styles from './YearHeatmap.module.css';

export type YearHeatmapProps = {
  byDay: TradesByDay;
  /** The newest of the twelve months, YYYY-MM. */
  lastMonth: string;
  showWeekends: boolean;
  onOpenDay: (day: string) => void;
  /** The month to point out. */
  currentMonth?: string;
  /** Makes the months' names buttons. */
  onOpenMonth?: (month: string) => void;
  /** For a box that is rather high than wide: half a year in each row. */
  high?: boolean;
};

/** Twelve months of days, coloured by their results. Stands under a heading of the page's own. */
export function YearHeatmap(props: YearHeatmapProps) {
  const { byDay, lastMonth, showWeekends, onOpenDay, currentMonth, onOpenMonth, high = false } = props;
  const { unit, of } = useResultUnit();
  const { weekStart } = useDisplay();
  const months = useMemo(() => monthsEnding(lastMonth, 12), [lastMonth]);
  const year = useMemo(() => yearDays(byDay, months, unit, of), [byDay, months, unit, of]);
  const [tip, setTip] = useState<ShownTip | null>(null);
  const hideTip = useCallback(() => setTip(null), []);
  const heads = weekdayHeads(weekStart, showWeekends);
  const oneStop = useOneStop<HTMLDivElement>();

  return (
    <div className={classNames(styles.heatmap, high && styles.high)}>
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
      <div
        role="group"
        aria-label="Days of the year. Arrow keys move between days, Enter opens one."
        className={styles.months}
        style={{ '--rows': heads.length }}
        onPointerLeave={hideTip}
        {...oneStop}
      >
        <div className={styles.weekdays} aria-hidden>
          {heads.map((head) => (
            <span key={head}>{head[0]}</span>
          ))}
        </div>
        {months.map((month) => (
          <HeatmapMonth
            key={month}
            month={month}
            year={year}
            showWeekends={showWeekends}
            isCurrent={month === currentMonth}
            onOpenDay={onOpenDay}
            onOpenMonth={onOpenMonth}
            onTip={setTip}
          />
        ))}
      </div>
      <HeatmapSummary year={year} />
      {tip && <DayTip {...tip} />}
    </div>
  );
}

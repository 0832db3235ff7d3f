/*
 * Lays the counted trades out in a table of hours by weekdays and colours each cell by its average
 * or total result. The grid is worked out once for both measures; from it comes a flat list of the
 * filled cells, which sets the strength of the colours, the rows that remain when empty hours are
 * hidden, and the groups that a click opens. The measure and the hiding are stored preferences and
 * change only what is shown, not the grid.
 */
import { memo, useMemo } from 'react';
import { cellKey, type GridCell, hourWeekdayGrid } from '../../../shared/stats/hourWeekdayGrid';
import { entryDay } from '../../../shared/time/tradingDay';
import { WEEKDAY_LABELS, WEEKDAY_NAMES } from '../../../shared/time/weekdays';
import { group } from '../../../shared/trades/tradeGroup';
import { isOneOf } from '../../../shared/values/checks';
import { clock, tradeCount } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import { ChartBox } from '../../kit/charts/ChartBox';
import { Segmented } from '../../kit/choices/Segmented';
import { TickLine } from '../../kit/choices/TickLine';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { useOneStop } from '../../kit/focus/useOneStop';
import { isBoolean, usePersistentState } from '../../kit/preferences/preferences';
import { classNames } from '../../kit/styles/classNames';
import type { ChartPaneProps } from './chartPanes';
import styles from './HourWeekdayHeatmap.module.css';
import { TIMES_NOTE } from './timesNote';

type Measure = 'average' | 'total';

const MEASURES: readonly { value: Measure; label: string }[] = [
  { value: 'average', label: 'Average' },
  { value: 'total', label: 'Total' },
];
/**
 * Checks the stored preference, so that only a key of SHOWN and of the cell's results gets
 * through.
 */
const isMeasure = (value: unknown): value is Measure => isOneOf(value, ['average', 'total']);

const SHOWN: Record<Measure, string> = { average: 'average result per trade', total: 'total result' };

type Filled = { weekday: number; hour: number; cell: GridCell };

/** The result of the trades entered in each hour of each weekday. */
export const HourWeekdayHeatmap = memo(function HourWeekdayHeatmap({ title, counted, show }: ChartPaneProps) {
  const { value, format, formatShort } = useResultUnit();
  const { weekStart } = useDisplay();
  const [measure, setMeasure] = usePersistentState<Measure>('ui.dashboardHeatmap', 'average', isMeasure);
  const [hidesEmpty, setHidesEmpty] = usePersistentState('ui.dashboardHeatmapHideEmpty', false, isBoolean);

  const oneStop = useOneStop<HTMLTableSectionElement>();

  const { weekdays, hours, cells } = useMemo(
    () => hourWeekdayGrid(counted, value, weekStart),
    [counted, value, weekStart],
  );
  // In reading order, as the window with the trades steps through them.
  const filled = hours.flatMap((hour) =>
    weekdays.flatMap((weekday): Filled[] => {
      // Hours without trades on a weekday have no entry, so the window steps over them.
      const cell = cells.get(cellKey(weekday, hour));
      return cell ? [{ weekday, hour, cell }] : [];
    }),
  );
  // Sizes are compared without their sign, so gains and losses share one scale. The peak follows
  // the measure and changes when it is switched.
  const peak = filled.reduce((most, { cell }) => Math.max(most, Math.abs(cell[measure])), 0);
  // An hour stays if at least one weekday has trades in it. Hidden hours hold no filled cells, so
  // hiding them changes neither the peak nor the groups.
  const shownHours = hidesEmpty ? hours.filter((hour) => filled.some((cell) => cell.hour === hour)) : hours;

  const open = (chosen: Filled) => {
    // The clock takes minutes: hour 9 becomes 540 to 600. All filled cells are passed on, not just
    // the chosen one, so that the window can step through them.
    const groups = filled.map(({ weekday, hour, cell }) =>
      group(`${daysOf(weekday, cell)} ${clock(hour * 60)}–${clock(hour * 60 + 60)}`, cell.trades),
    );
    // The search goes by identity, so chosen has to be an object out of this same list, as the one
    // found in cellAt is.
    show(title, 'cell', groups, filled.indexOf(chosen));
  };

  const cellAt = (weekday: number, hour: number) => {
    const found = filled.find((cell) => cell.weekday === weekday && cell.hour === hour);
    if (!found) return '–';
    const { trades, total, average } = found.cell;
    const result = found.cell[measure];
    // With nothing but zero results the peak is 0, and dividing by it would give NaN.
    const strength = peak === 0 ? 0 : Math.abs(result) / peak;
    // The share runs from 14% to 80%, so even a weak result keeps some colour. With a peak of 400,
    // a result of -200 has strength 0.5 and gets 14 + 33 = 47%. A result of exactly 0 gets neither
    // the gain nor the fall class.
    return (
      <button
        type="button"
        className={classNames(result > 0 && styles.gain, result < 0 && styles.fall)}
        style={{ '--share': `${Math.round(14 + 66 * strength)}%` }}
        title={`${daysOf(weekday, found.cell)} ${clock(hour * 60)}: ${tradeCount(trades.length)}, ${format(total)} total, ${format(average)} a trade`}
        onClick={() => open(found)}
      >
        {formatShort(result)}
      </button>
    );
  };

  return (
    <ChartBox
      title={title}
      hint={`The ${SHOWN[measure]} of the trades entered in each hour of each weekday. Stronger colour, stronger result. Click a cell to see its trades. ${TIMES_NOTE}`}
      className={styles.heatmap}
      corner={
        <>
          <TickLine checked={hidesEmpty} onChange={setHidesEmpty} className={styles.hide}>
            Hide empty hours
          </TickLine>
          <Segmented tight label="Heatmap value" options={MEASURES} value={measure} onChange={setMeasure} />
        </>
      }
    >
      <div className={styles.scroll}>
        <table aria-label={title}>
          <thead>
            <tr>
              <td />
              {weekdays.map((weekday) => (
                <th key={weekday} scope="col" style={{ width: `${100 / weekdays.length}%` }}>
                  {WEEKDAY_LABELS[weekday]}
                </th>
              ))}
            </tr>
          </thead>
          <tbody {...oneStop}>
            {shownHours.map((hour) => (
              <tr key={hour}>
                <th scope="row">{clock(hour * 60)}</th>
                {weekdays.map((weekday) => (
                  <td key={weekday}>{cellAt(weekday, hour)}</td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </ChartBox>
  );
});

/** Sunday's evening may belong to Monday's trading day: "Mondays 18:00" would name the wrong evening. */
function daysOf(weekday: number, { trades }: GridCell): string {
  // The cell is named after the plain weekday only if each trade's entry time begins with its
  // trading day's date. A single trade entered on the evening before is enough to turn "Mondays"
  // into "Monday's trading day".
  const areOwn = trades.every((trade) => trade.entryTime.startsWith(entryDay(trade)));
  return `${WEEKDAY_NAMES[weekday]}${areOwn ? 's' : "'s trading day"}`;
}

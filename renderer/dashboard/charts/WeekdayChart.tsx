/*
 * Shows the total result of each weekday's trades as a bar, and opens the trades of a weekday on a
 * click. `weekdayTotals` is given the start of the week, and its list sets the order of the
 * labels, bars, tooltips and click groups alike, so one place means the same day in all of them.
 */
import { memo, useCallback, useMemo } from 'react';
import { weekdayTotals } from '../../../shared/stats/weekdayTotals';
import { entryWeekday } from '../../../shared/time/entryTime';
import { WEEKDAY_LABELS, WEEKDAY_NAMES } from '../../../shared/time/weekdays';
import { group } from '../../../shared/trades/tradeGroup';
import { tradeCount } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { CLICK_HINT } from '../../kit/charts/chartHints';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { barWidth, signedBars } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { noResults } from './noResults';

/**
 * Works from `counted`, so a trade without a result in the current unit is neither in a total nor
 * in the opened groups.
 */
export const WeekdayChart = memo(function WeekdayChart({ title, counted, show }: ChartPaneProps) {
  const { value, format, formatShort } = useResultUnit();
  const { weekStart } = useDisplay();
  const weekdays = useMemo(() => weekdayTotals(counted, value, weekStart), [counted, value, weekStart]);

  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const text = (place: number) => {
        const weekday = weekdays[place];
        return weekday ? chartTip(`${weekday.label} · ${tradeCount(weekday.trades)}`, bold(format(weekday.total))) : '';
      };
      return {
        ...baseOption(colors),
        tooltip: axisTooltip(colors, text),
        xAxis: labelAxis(
          colors,
          weekdays.map(({ label }) => label),
        ),
        yAxis: valueAxis(colors, formatShort),
        series: {
          type: 'bar',
          barWidth: barWidth(weekdays.length),
          data: signedBars(
            colors,
            weekdays.map(({ total }) => total),
          ),
        },
      };
    },
    [weekdays, format, formatShort],
  );

  const open = (place: number) => {
    const groups = weekdays.map(({ label }) => {
      // A total carries its label but only a count of trades, so the label is turned back into a
      // number and the trades are gathered again. That number must match what `entryWeekday`
      // returns: the label at place 1 collects the trades for which it gives 1. `WEEKDAY_LABELS`
      // and `WEEKDAY_NAMES` must therefore keep the same order.
      const weekday = WEEKDAY_LABELS.indexOf(label);
      return group(
        `${WEEKDAY_NAMES[weekday]}s`,
        counted.filter((trade) => entryWeekday(trade) === weekday),
      );
    });
    // The groups of all the days are handed over, with `place` picking the clicked one, so none
    // may be dropped for being empty.
    show(title, 'weekday', groups, place);
  };

  return (
    <ChartPane
      title={title}
      hint={`The total of the trades entered on each day of the week.${CLICK_HINT}`}
      note={noResults(counted)}
      build={build}
      byColumn
      onPick={({ dataIndex }) => open(dataIndex)}
    />
  );
});

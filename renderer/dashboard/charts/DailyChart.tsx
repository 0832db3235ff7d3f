/*
 * Adds up the counted trades into one result per trading day and draws these as signed bars with a
 * line at their average. The same list of days feeds the bars, the axis labels and the tooltip, so
 * a place means the same day in all three. A click passes that place on to show, with the day
 * groups of the same trades.
 */
import { memo, useCallback, useMemo } from 'react';
import { averageResult } from '../../../shared/stats/average';
import { dailyResults } from '../../../shared/stats/dailyResults';
import { formatDay } from '../../../shared/values/format';
import { dayGroups } from '../../journal/dayGroups';
import { useResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { CLICK_HINT } from '../../kit/charts/chartHints';
import { referenceLines } from '../../kit/charts/chartMarks';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { barWidth, signedBars } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { dayLabels } from './insideLabels';
import { noResults } from './noResults';

/** A bar for each trading day, held against the average day. */
export const DailyChart = memo(function DailyChart({ title, counted, show }: ChartPaneProps) {
  const { value, format, formatShort } = useResultUnit();
  const days = useMemo(() => dailyResults(counted, value), [counted, value]);

  // Reads the days and both formats, so all three belong in the dependencies: without one of them
  // the chart would go on drawing old days or an old unit.
  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const results = days.map(({ result }) => result);
      const average = averageResult(results);
      // A place outside the list gives an empty text instead of an error.
      const text = (place: number) => {
        const day = days[place];
        return day ? chartTip(formatDay(day.day), bold(format(day.result))) : '';
      };
      return {
        ...baseOption(colors),
        tooltip: axisTooltip(colors, text),
        xAxis: labelAxis(
          colors,
          days.map(({ day }) => formatDay(day)),
          { axisLabel: dayLabels(days) },
        ),
        yAxis: valueAxis(colors, formatShort),
        series: {
          type: 'bar',
          barWidth: barWidth(days.length),
          data: signedBars(colors, results),
          markLine: average === null ? undefined : averageLine(colors, average, formatShort(average)),
        },
      };
    },
    [days, format, formatShort],
  );

  // The clicked dataIndex counts the days of dailyResults, so dayGroups has to list the same days
  // in the same order: index 2 must be the third day in both.
  return (
    <ChartPane
      title={title}
      hint={`Each trading day's total (by entry date). The dashed line is the average day.${CLICK_HINT}`}
      build={build}
      byColumn
      onPick={({ dataIndex }) => show(title, 'day', dayGroups(counted), dataIndex)}
      note={noResults(counted)}
    />
  );
});

/**
 * The label object replaces whatever label referenceLines set at that level.
 */
function averageLine(colors: ChartColors, at: number, text: string) {
  const line = referenceLines(colors, { at, color: colors.accent, width: 1.5, label: `Avg ${text}` });
  // Bars stand behind it.
  return { ...line, label: { backgroundColor: colors.surface, borderRadius: 3, padding: [2, 4] } };
}

/*
 * Builds the chart options for the running result, one point per trade. The shared chart helpers
 * supply the base, axes and line, and the entries after each spread replace just what this chart
 * needs otherwise. Full figures go into the tooltip and short ones on the value axis.
 */
import type { EquityPoint } from '../../../shared/stats/equityCurve';
import { formatDateTime } from '../../../shared/values/format';
import type { PageResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../kit/charts/chartMarks';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { resultLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';

export function equityOption(
  colors: ChartColors,
  points: readonly EquityPoint[],
  { format, formatShort }: PageResultUnit,
): ChartOption {
  const values = points.map(({ cumulative }) => cumulative);
  const line = resultLine(colors, values);
  // Places count from 0 and labels from 1: with running totals of 50 and 20, place 1 reads "Trade
  // 2" and shows the formatted 20, the total so far and not the trade's own result. A place
  // without a point gives an empty tip.
  const tip = (place: number) => {
    const point = points[place];
    return point ? chartTip(`Trade ${place + 1} · ${formatDateTime(point.time)}`, bold(format(point.cumulative))) : '';
  };
  const base = baseOption(colors);
  // The order matters: each spread comes first, so the entries below it win. Grid and line style
  // are spread again inside, or replacing them would drop their other settings.
  return {
    ...base,
    animationDuration: 500,
    // In line with the figures above it.
    grid: { ...base.grid, left: 0, right: 0 },
    tooltip: axisTooltip(colors, tip),
    xAxis: labelAxis(
      colors,
      points.map((_, place) => String(place + 1)),
      { boundaryGap: false },
    ),
    yAxis: valueAxis(colors, formatShort),
    series: {
      ...line,
      data: values,
      smooth: 0.15,
      lineStyle: { ...line.lineStyle, width: 2 },
      // A single trade has no line that would show it.
      showSymbol: values.length === 1,
      markLine: referenceLines(colors, zeroLine),
    },
  };
}

/*
 * Turns the combined points and the visible range into the option for the chart. Points are placed
 * by their index, so axis, tooltip and line all work with places and look the point up when they
 * need its day or trade. Whether the points are trades or days shows in the points themselves and
 * changes the titles, the tooltip and the axis labels.
 */
import { formatCurrency, formatDay, formatNumber } from '../../../shared/values/format';
import { axisMoney } from '../../journal/figures/axisMoney';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../kit/charts/chartMarks';
import { baseOption, pointAxis, valueAxis } from '../../kit/charts/chartOptions';
import { pointMarks, resultLine } from '../../kit/charts/chartSeries';
import { bold, chartTip, type TipLine } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import type { PanZoomView } from '../../kit/charts/panZoomView';
import type { CombinedPoint } from './combinedPoints';

export function combinedOption(
  colors: ChartColors,
  points: readonly CombinedPoint[],
  { x0, x1, y0, y1 }: PanZoomView,
): ChartOption {
  const base = baseOption(colors);
  const totals = points.map(({ total }) => total);
  const line = resultLine(colors, totals);
  // A place from the chart may lie between two points and goes to the nearest: 2.4 gives index 2.
  // Outside the array the result is undefined, which the callers have to handle.
  const pointAt = (place: number) => points[Math.round(place)];
  // Trades are numbered from one, so index 2 is titled as trade 3; a day is titled by its date.
  const title = (place: number) => {
    const point = pointAt(place);
    return point?.trade ? `Trade ${formatNumber(Math.round(place) + 1)}` : formatDay(point?.day ?? '');
  };
  const tip = (place: number) => {
    const point = pointAt(place);
    if (!point) return '';
    const total: TipLine = ['Total ', bold(formatCurrency(point.total))];
    // A trade's title is just its number, so its day is added here. A day already has its date as
    // title and shows its own result as well.
    if (point.trade) return chartTip(`${title(place)} · ${formatDay(point.day)}`, total);
    return chartTip(title(place), ['Day ', bold(formatCurrency(point.pnl))], total);
  };
  // The shared base is spread first so that the settings after it win. Updates have no animation,
  // so a new range or new data appears at once. The first point decides on date labels for the
  // axis, which works because a list never mixes trades and days.
  return {
    ...base,
    grid: { ...base.grid, left: 2, right: 0, top: 10, bottom: 4 },
    animationDuration: 700,
    animationEasing: 'cubicOut',
    animationDurationUpdate: 0,
    tooltip: axisTooltip(colors, tip, { x: title, y: formatCurrency }),
    xAxis: pointAxis(
      colors,
      points.length,
      points[0]?.trade ? undefined : (place) => formatDay(points[place]?.day ?? ''),
      { min: x0, max: x1 },
    ),
    yAxis: valueAxis(colors, axisMoney, { min: y0, max: y1, splitNumber: 5 }),
    series: {
      ...line,
      ...pointMarks(points.length),
      lineStyle: { ...line.lineStyle, width: 2 },
      itemStyle: { color: colors.accent },
      data: totals.map((total, place) => [place, total]),
      markLine: referenceLines(colors, zeroLine),
    },
  };
}

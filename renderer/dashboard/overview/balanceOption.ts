/*
 * Builds the chart option for the balance line from the points, the visible window and the page's
 * number formats. Everything horizontal is measured in point numbers: the data, the window's edges
 * and the places handed to the three text functions, which find their point through pointAt. A
 * point with a trade is named by its number, one without by its day.
 */
import { formatDay, formatNumber } from '../../../shared/values/format';
import type { PageResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { baseOption, pointAxis, valueAxis } from '../../kit/charts/chartOptions';
import { fadingFill, plainLine, pointMarks } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import type { PanZoomView } from '../../kit/charts/panZoomView';
import { type BalancePoint, pointAt } from './balancePoints';

export function balanceOption(
  colors: ChartColors,
  points: readonly BalancePoint[],
  { x0, x1, y0, y1 }: PanZoomView,
  { format, formatShort }: Pick<PageResultUnit, 'format' | 'formatShort'>,
): ChartOption {
  // A place can lie where there is no point, for instance past either end of a range; the text is
  // then empty.
  const title = (place: number) => {
    const point = pointAt(points, place);
    if (!point) return '';
    return point.trade ? `Trade ${formatNumber(point.number)}` : formatDay(point.day);
  };
  // A trade's number says nothing of when it was, so its day is added; a day's point already has
  // it as the title.
  const tip = (place: number) => {
    const point = pointAt(points, place);
    if (!point) return '';
    return chartTip(
      point.trade ? `${title(place)} · ${formatDay(point.day)}` : title(place),
      bold(format(point.value)),
    );
  };
  // Shorter than the title, since many of these stand side by side along the axis.
  const label = (place: number) => {
    const point = pointAt(points, place);
    if (!point) return '';
    return point.trade ? formatNumber(point.number) : formatDay(point.day);
  };
  // The base comes first so that the fields below replace its own. The grid is spread once more
  // because it is replaced as a whole. Only the first drawing is animated; later changes, such as
  // a moved window, show at once.
  return {
    ...baseOption(colors),
    // In line with the text above it.
    grid: { ...baseOption(colors).grid, left: 2, right: 0, top: 10, bottom: 4 },
    animationDuration: 700,
    animationEasing: 'cubicOut',
    animationDurationUpdate: 0,
    tooltip: axisTooltip(colors, tip, { x: title, y: format }),
    xAxis: pointAxis(colors, Number.POSITIVE_INFINITY, label, { min: x0, max: x1 }),
    yAxis: valueAxis(colors, formatShort, { min: y0, max: y1, splitNumber: 5 }),
    series: {
      ...plainLine(colors.accent, 1.75),
      ...pointMarks(points.length),
      data: points.map(({ number, value }) => [number, value]),
      areaStyle: fadingFill(colors.accent),
    },
  };
}

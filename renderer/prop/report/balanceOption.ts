/*
 * Builds the chart option for an account's days, with the balance as a solid line and the
 * threshold as a dashed one in steps. Points stand at a day's place in the list, not at its date,
 * and the texts of axis and tooltip turn the place back into a day. The visible range comes from
 * the caller's view.
 */
import type { PropDay } from '../../../shared/prop/replayAccount';
import { formatCurrency, formatDay } from '../../../shared/values/format';
import { axisMoney } from '../../journal/figures/axisMoney';
import type { ChartColors } from '../../kit/charts/chartColors';
import { baseOption, pointAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine, pointMarks } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import type { PanZoomView } from '../../kit/charts/panZoomView';
import { LEGEND_DASHES, LEGEND_LINE, withLegend } from '../../kit/charts/withLegend';

/** With as many days as this, marks stand too close. */
const MANY_DAYS = 40;

/**
 * The days have to be in time order, since their index is the x value; dates without an entry
 * leave no gap.
 */
export function balanceOption(
  colors: ChartColors,
  days: readonly PropDay[],
  { x0, x1, y0, y1 }: PanZoomView,
): ChartOption {
  const { grid, legend } = withLegend(colors);
  // The axis can ask for places between two days, so they are rounded: 2.4 gives the day at index
  // 2.
  const dayText = (place: number) => formatDay(days[Math.round(place)]?.day ?? '');
  // A place outside the list has no day, and returns an empty tip instead of reading fields of
  // undefined.
  const tip = (place: number) => {
    const day = days[Math.round(place)];
    if (!day) return '';
    return chartTip(
      formatDay(day.day),
      ['Balance ', bold(formatCurrency(day.balance))],
      ['Threshold ', bold(formatCurrency(day.threshold))],
    );
  };
  // Later keys win, so the spreads come first and the own settings after them. The threshold's
  // step of end holds a day's level up to the next point and changes there, with no slope in
  // between.
  return {
    ...baseOption(colors),
    grid: { ...grid, left: 2, right: 0 },
    legend: {
      ...legend,
      left: 'auto',
      right: 0,
      data: [
        { name: 'Balance', icon: LEGEND_LINE },
        { name: 'Threshold', icon: LEGEND_DASHES },
      ],
    },
    animationDurationUpdate: 0,
    tooltip: axisTooltip(colors, tip, { x: dayText, y: formatCurrency }),
    xAxis: pointAxis(colors, days.length, dayText, { min: x0, max: x1 }),
    yAxis: valueAxis(colors, axisMoney, { min: y0, max: y1, splitNumber: 4 }),
    series: [
      {
        ...plainLine(colors.accent, 2),
        ...pointMarks(days.length, MANY_DAYS - 1),
        name: 'Balance',
        data: days.map(({ balance }, place) => [place, balance]),
      },
      {
        ...plainLine(colors.loss, 1.5, 'dashed'),
        // A single day makes no line.
        ...pointMarks(days.length, 1),
        name: 'Threshold',
        step: 'end',
        data: days.map(({ threshold }, place) => [place, threshold]),
      },
    ],
  };
}

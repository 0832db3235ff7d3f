/*
 * Builds the ECharts option of the pace chart from the three lines of paceLines. Each point is a
 * pair of place and value, and the place is an index into days, so days has to be the list that
 * paceLines was given. The axis labels and the tip turn places back into dates through it. The
 * series are built once and read twice, for drawing and for the tip.
 */
import type { Goal } from '../../../shared/goals/goals';
import { goalMoney } from '../../../shared/goals/goalTexts';
import { formatDay } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../kit/charts/chartMarks';
import { baseOption, pointAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import type { PanZoomView } from '../../kit/charts/panZoomView';
import { goalAxisMoney } from '../goalAxisMoney';
import type { PaceLines } from './paceLines';

/** Longer periods are labelled with dates, shorter ones with the days of the month. */
const MOST_DAY_NUMBERS = 40;
const MOST_MARKS = 60;

export function paceOption(
  colors: ChartColors,
  goal: Pick<Goal, 'unit'>,
  days: readonly string[],
  { result, target, required }: PaceLines,
  view: PanZoomView,
): ChartOption {
  const dayAt = (place: number) => formatDay(days[place] ?? '');
  // The day part without its leading zero: 2026-06-02 gives 2.
  const dayNumber = (place: number) => String(Number(days[place]?.slice(8)));
  const nameOf = days.length > MOST_DAY_NUMBERS ? dayAt : dayNumber;
  // Its days count themselves.
  const isMonth = days.length <= 31 && dayNumber(0) === '1';
  const short = (value: number) => goalAxisMoney(goal, value);
  // The tip lists the lines in this order too. Outside the running period required is empty, so
  // its series stays but has no points.
  const series = [
    {
      ...plainLine(colors.profit),
      name: 'Target pace',
      data: target,
      lineStyle: { color: colors.profit, width: 1.5, type: [2, 4] },
    },
    { ...plainLine(colors.muted, 1.25, 'dashed'), name: 'Required from here', data: required },
    {
      ...plainLine(colors.accent, 2),
      name: 'Result',
      data: result,
      showSymbol: result.length <= MOST_MARKS,
      symbolSize: 5,
      areaStyle: { color: colors.accent, opacity: 0.14, origin: 0 },
      markLine: referenceLines(colors, zeroLine),
    },
  ];
  const tip = (place: number) => {
    // Looked up by place, not by index: required begins at today and result leaves out null days,
    // so index 0 may belong to a later place.
    const lines = series.flatMap(({ name, data }) => {
      const point = data.find(([at]) => at === place);
      // The double brackets survive flatMap's flattening by one level, so each found line stays
      // one pair of label and value; a line without a point here adds nothing.
      return point ? [[`${name}: `, bold(goalMoney(goal, point[1]))]] : [];
    });
    return chartTip(dayAt(place), ...lines);
  };
  const base = baseOption(colors);
  return {
    ...base,
    // In line with the text above it.
    grid: { ...base.grid, left: 2, right: 0 },
    tooltip: axisTooltip(colors, tip, { x: (place) => dayAt(Math.round(place)), y: short }),
    xAxis: pointAxis(colors, days.length, isMonth ? undefined : nameOf, { min: view.x0, max: view.x1 }),
    yAxis: valueAxis(colors, short, { min: view.y0, max: view.y1 }),
    series,
  };
}

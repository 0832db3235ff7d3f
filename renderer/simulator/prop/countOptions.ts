/*
 * Builds the chart options for two spreads over the simulated runs: the days to pass and the
 * longest losing streaks. Both draw bars through barSeries as shares of all runs, not as counts,
 * and take their axis bounds from shareBounds. The days are first grouped into steps and get a
 * second line for the share passed so far; the streaks keep one bar for each entry. Tooltips find
 * their bar by its place on the axis, so bars, labels and data must stay in the same order.
 */
import { countsByStep } from '../../../shared/simulator/campaign/countsByStep';
import type { ValueCount } from '../../../shared/simulator/campaign/countsByValue';
import { formatPercent, plural, wholePercent } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { withLegend } from '../../kit/charts/withLegend';
import { axisName, WHOLE, withAxisName } from './sweepOption';

// Single days of a long range are so few runs each that chance alone would shape the bars.
const MOST_BARS = 24;

/** On which day the runs passed, and how many had passed by then. */
export function passDaysOption(colors: ChartColors, days: readonly ValueCount[], runs: number): ChartOption {
  const bars = countsByStep(days, MOST_BARS);
  let passed = 0;
  // A running total, so the bars must come in order of days. With 200 runs and bars of 50, 30 and
  // 20, it gives 0.25, 0.4 and 0.5. Runs that never passed are in runs but in no bar, so the line
  // can end below the whole.
  const byThen = bars.map(({ count }) => {
    passed += count;
    return passed / runs;
  });
  const tip = (place: number) => {
    const { from, to, count } = bars[place] ?? { from: 0, to: 0, count: 0 };
    return chartTip(
      from === to ? `Passed on day ${to}` : `Passed on days ${from} to ${to}`,
      [bold(formatPercent(count / runs)), ' of runs'],
      ['Passed by then: ', bold(formatPercent(byThen[place] ?? 0))],
    );
  };
  // True when no bar spans several days; a single wider bar is enough to change the series name to
  // "those days".
  const isDaily = bars.every(({ from, to }) => from === to);
  const { legend, grid } = withLegend(colors);
  // The bars and the line have an axis each, since single bars are often far lower than the
  // running total and would look flat on its scale. The second axis draws no split lines, so that
  // two grids don't cross.
  return {
    ...baseOption(colors),
    legend,
    grid: withAxisName(grid),
    tooltip: axisTooltip(colors, tip, 'band'),
    xAxis: labelAxis(
      colors,
      bars.map(({ from, to }) => (from === to ? `${to}` : `${from}–${to}`)),
      axisName(colors, 'Trading days to pass (from the first evaluation)'),
    ),
    yAxis: [
      valueAxis(colors, wholePercent, { position: 'left', ...shareBounds(bars, runs) }),
      valueAxis(colors, wholePercent, { ...WHOLE, splitLine: { show: false } }),
    ],
    series: [
      barSeries(colors.profit, isDaily ? 'Passed on that day' : 'Passed on those days', bars, runs),
      { ...plainLine(colors.muted), name: 'Passed by then', yAxisIndex: 1, data: byThen },
    ],
  };
}

export function streaksOption(colors: ChartColors, streaks: readonly ValueCount[], runs: number): ChartOption {
  const tip = (place: number) => {
    // The defaults cover a place without an entry, which then reads as 0.
    const { value = 0, count = 0 } = streaks[place] ?? {};
    return chartTip(`Longest losing streak ${plural(value, 'day')}`, [bold(formatPercent(count / runs)), ' of runs']);
  };
  const option = baseOption(colors);
  return {
    ...option,
    grid: withAxisName(option.grid),
    tooltip: axisTooltip(colors, tip, 'band'),
    xAxis: labelAxis(
      colors,
      streaks.map(({ value }) => `${value}`),
      axisName(colors, 'Longest losing days in a row'),
    ),
    yAxis: valueAxis(colors, wholePercent, shareBounds(streaks, runs)),
    series: barSeries(colors.muted, 'Runs', streaks, runs),
  };
}

/**
 * The one field that the helpers below need, so both grouped steps and plain value counts fit.
 */
type Bar = { count: number };

/** The library rounds the highest bar up, which for nearly all of the runs would be more than all. */
function shareBounds(bars: readonly Bar[], runs: number) {
  // With 200 runs the limit is 150: a highest bar of 160 gets the WHOLE bounds, one of exactly 150
  // only a minimum of 0. Without bars the maximum is -Infinity, which also leaves just the
  // minimum.
  return Math.max(...bars.map(({ count }) => count)) > runs * 0.75 ? WHOLE : { min: 0 };
}

/**
 * A bar of 50 among 200 runs becomes 0.25, which the axis formats as a percentage. The type is
 * marked const so that it stays the literal 'bar' and not any string.
 */
function barSeries(color: string, name: string, bars: readonly Bar[], runs: number) {
  return {
    type: 'bar' as const,
    name,
    barMaxWidth: 27,
    itemStyle: { color, borderRadius: 2 },
    data: bars.map(({ count }) => count / runs),
  };
}

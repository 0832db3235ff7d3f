import type { ValueCount } from '../../../shared/simulator/campaign/countsByValue';
import { formatPercent, plural, wholePercent } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { withLegend } from '../../kit/charts/withLegend';
import { AXIS_NAME, WHOLE } from './sweepOption';

/** On which day the runs passed, and how many had passed by then. */
export function passDaysOption(colors: ChartColors, days: readonly ValueCount[], runs: number): ChartOption {
  let passed = 0;
  const byThen = days.map(({ count }) => {
    passed += count;
    return passed / runs;
  });
  const tip = (place: number) => {
    const { value = 0, count = 0 } = days[place] ?? {};
    return chartTip(
      `Passed on day ${value}`,
      [bold(formatPercent(count / runs)), ' of runs'],
      ['Passed by then: ', bold(formatPercent(byThen[place] ?? 0))],
    );
  };
  return {
    ...baseOption(colors),
    ...withLegend(colors),
    tooltip: axisTooltip(colors, tip, 'band'),
    xAxis: countAxis(colors, days, 'Trading days to pass (from the first evaluation)'),
    yAxis: [
      valueAxis(colors, wholePercent, { position: 'left', min: 0 }),
      valueAxis(colors, wholePercent, { ...WHOLE, splitLine: { show: false } }),
    ],
    series: [
      bars(colors.profit, 'Passed on that day', days, runs),
      { ...plainLine(colors.muted), name: 'Passed by then', yAxisIndex: 1, data: byThen },
    ],
  };
}

export function streaksOption(colors: ChartColors, streaks: readonly ValueCount[], runs: number): ChartOption {
  const tip = (place: number) => {
    const { value = 0, count = 0 } = streaks[place] ?? {};
    return chartTip(`Longest losing streak ${plural(value, 'day')}`, [bold(formatPercent(count / runs)), ' of runs']);
  };
  return {
    ...baseOption(colors),
    tooltip: axisTooltip(colors, tip, 'band'),
    xAxis: countAxis(colors, streaks, 'Longest losing days in a row'),
    yAxis: valueAxis(colors, wholePercent, { min: 0 }),
    series: bars(colors.muted, 'Runs', streaks, runs),
  };
}

function countAxis(colors: ChartColors, counts: readonly ValueCount[], name: string) {
  return labelAxis(
    colors,
    counts.map(({ value }) => `${value}`),
    { name, ...AXIS_NAME },
  );
}

function bars(color: string, name: string, counts: readonly ValueCount[], runs: number) {
  return {
    type: 'bar' as const,
    name,
    barMaxWidth: 27,
    itemStyle: { color, borderRadius: 2 },
    data: counts.map(({ count }) => count / runs),
  };
}

/*
 * Builds the chart option for two stepped lines over time, payouts received and costs paid. Each
 * day is turned into a timestamp once, and that list serves both as the x values and to find the
 * point again when the tooltip is asked for a time. Axis and tooltip share dayText, so they write
 * days alike.
 */
import type { MoneyFlowPoint } from '../../../shared/prop/propSeries';
import { localDay } from '../../../shared/time/days';
import { formatCurrency, formatDay } from '../../../shared/values/format';
import { axisMoney } from '../../journal/figures/axisMoney';
import type { ChartColors } from '../../kit/charts/chartColors';
import { axis, baseOption, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { withLegend } from '../../kit/charts/withLegend';

export function moneyFlowOption(colors: ChartColors, points: readonly MoneyFlowPoint[]): ChartOption {
  // The axis writes the days of this computer's clock; a bare date would be midnight in London.
  const times = points.map(({ day }) => new Date(`${day}T00:00:00`).getTime());
  const dayText = (time: number) => formatDay(localDay(new Date(time)));
  const tip = (time: number) => {
    // Needs an exact match with a plotted time. Otherwise indexOf gives -1, points[-1] is
    // undefined and the tip is empty.
    const point = points[times.indexOf(time)];
    if (!point) return '';
    return chartTip(
      dayText(time),
      ['Payouts received ', bold(formatCurrency(point.payouts))],
      ['Costs paid ', bold(formatCurrency(point.costs))],
    );
  };
  // Stepping at the end holds each total flat until the next point and jumps there; a slope would
  // suggest money moving on the days between.
  const steps = (name: string, paint: string, amountOf: (point: MoneyFlowPoint) => number) => ({
    ...plainLine(paint),
    name,
    step: 'end' as const,
    showSymbol: true,
    symbolSize: 4,
    data: points.map((point, place) => [times[place] ?? 0, amountOf(point)]),
  });
  return {
    ...baseOption(colors),
    ...withLegend(colors),
    tooltip: axisTooltip(colors, tip),
    xAxis: axis(colors, {
      type: 'time',
      splitNumber: 2,
      splitLine: { show: false },
      axisLabel: { formatter: dayText },
    }),
    yAxis: valueAxis(colors, axisMoney),
    series: [
      {
        ...steps('Payouts received', colors.profit, ({ payouts }) => payouts),
        areaStyle: { color: colors.profit, opacity: 0.1 },
      },
      steps('Costs paid', colors.loss, ({ costs }) => costs),
    ],
  };
}

/*
 * Turns a list of risks and their results into one chart: the pass rate as a solid line, the
 * payout rate as a dashed one over a faint fill. The axis labels, both series and the tooltip go
 * by a point's place in the same list, so its order must stay the same for all of them. The point
 * that bestPoint picks gets the larger symbol on the payout line. The y-axis runs from 0 to 1, as
 * rates are fractions that become percentages in the labels.
 */
import { bestPoint, type SweepPoint } from '../../../shared/simulator/campaign/riskSweep';
import { formatCurrency, formatPercent, wholePercent } from '../../../shared/values/format';
import { axisMoney } from '../../journal/figures/axisMoney';
import type { ChartColors } from '../../kit/charts/chartColors';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine, pointMarks } from '../../kit/charts/chartSeries';
import { bold, chartTip, faint } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { LEGEND_DASHES, LEGEND_LINE, withLegend } from '../../kit/charts/withLegend';

/** How the chances of passing and of a payout change with the risk per trade. */
export function sweepOption(colors: ChartColors, points: readonly SweepPoint[]): ChartOption {
  // The payout series finds this point again with ===, so a copy with equal values would leave no
  // symbol enlarged.
  const best = bestPoint(points);
  // A place outside the list gives an empty tip instead of failing, and a result without a net
  // shows an average of 0.
  const tip = (place: number) => {
    const point = points[place];
    if (!point) return '';
    const { passRate, payoutRate, net } = point.result;
    return chartTip(
      `Risk ${formatCurrency(point.risk)} a trade`,
      ['Pass ', bold(formatPercent(passRate))],
      ['A payout ', bold(formatPercent(payoutRate))],
      ['Average net ', bold(formatCurrency(net?.mean ?? 0))],
      faint('Click to use this risk in the simulator'),
    );
  };
  // This grid has to come after the spread of baseOption below, or a grid in there would replace
  // it.
  const { grid, legend } = withLegend(colors);
  return {
    ...baseOption(colors),
    grid: withAxisName(grid),
    legend: {
      ...legend,
      data: [
        { name: 'Pass an evaluation', icon: LEGEND_LINE },
        { name: 'Reach a payout', icon: LEGEND_DASHES },
      ],
    },
    tooltip: axisTooltip(colors, tip),
    xAxis: labelAxis(
      colors,
      points.map(({ risk }) => axisMoney(risk)),
      axisName(colors, 'Risk per trade'),
    ),
    yAxis: valueAxis(colors, wholePercent, WHOLE),
    series: [
      {
        ...plainLine(colors.accent, 2),
        ...pointMarks(points.length),
        name: 'Pass an evaluation',
        data: points.map(({ result }) => result.passRate),
      },
      {
        ...plainLine(colors.profit, 2, 'dashed'),
        name: 'Reach a payout',
        showSymbol: true,
        areaStyle: { color: colors.profit, opacity: 0.08 },
        data: points.map((point) => ({
          value: point.result.payoutRate,
          symbolSize: point === best ? 10 : 4,
        })),
      },
    ],
  };
}

/** From none to all. */
export const WHOLE = { min: 0, max: 1, interval: 0.25 };

/** Under the labels, in the middle. */
export function axisName({ muted }: ChartColors, name: string) {
  return { name, nameLocation: 'middle' as const, nameGap: 24, nameTextStyle: { color: muted, fontSize: 11 } };
}

/** Leaves room for it. */
export function withAxisName<Grid extends object>(grid: Grid) {
  // Returns a copy, so the grid handed in keeps its own bounds; 'all' counts the axis name in as
  // well as the labels.
  return { ...grid, outerBoundsContain: 'all' as const };
}

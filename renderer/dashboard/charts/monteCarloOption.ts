/*
 * Builds the chart option for a finished simulation: the spread of the runs, with the trader's own
 * total as a further line. The steps, the spread and the own total share their places, so the
 * tooltip looks all of them up with one number. The formats come with the simulation, so amounts
 * stay in the unit it was made from even while the page already shows another.
 */
import { tradeCount } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../kit/charts/chartMarks';
import { baseOption, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { SPREAD_LEGEND, spreadMarks, spreadSeries, spreadTip, stepAxis } from '../../kit/charts/runSpread';
import { LEGEND_LINE, withLegend } from '../../kit/charts/withLegend';
import type { Simulation } from './useMonteCarlo';

/** The spread of the runs around the trader's own running total; `ruinLimit` draws the level of ruin. */
export function monteCarloOption(
  colors: ChartColors,
  { runs, result }: Simulation,
  ruinLimit: number | undefined,
): ChartOption {
  const { steps, actual } = runs;
  const { format, formatShort } = result;
  const text = (place: number) => {
    // A step is a number of trades and need not equal its place, so the heading uses `step` while
    // the amounts are read by `place`.
    const step = steps[place];
    if (step === undefined) return '';
    const own = ['Your trades: ', bold(format(actual[place] ?? 0))];
    return chartTip(`After ${tradeCount(step)}`, ...spreadTip(runs, place, format), own);
  };

  // The limit is a positive amount and is drawn as a loss: 2000 puts the line at -2000. Without a
  // limit the empty list adds no line.
  const ruin =
    ruinLimit === undefined
      ? []
      : [
          {
            at: -ruinLimit,
            type: 'dotted' as const,
            width: 1.5,
            color: colors.loss,
            labelColor: colors.lossText,
            label: `Ruin ${formatShort(-ruinLimit)}`,
            labelAt: 'left' as const,
          },
        ];
  // Taken apart instead of spread, since the legend gets entries of its own. ECharts ties an entry
  // to its series by name, so "Your trades" must read the same in both.
  const { legend, grid } = withLegend(colors);
  return {
    ...baseOption(colors),
    grid,
    legend: { ...legend, itemHeight: 8, data: [...SPREAD_LEGEND, { name: 'Your trades', icon: LEGEND_LINE }] },
    tooltip: axisTooltip(colors, text),
    xAxis: stepAxis(colors, steps),
    yAxis: valueAxis(colors, formatShort),
    series: [
      ...spreadSeries(colors, runs),
      {
        ...plainLine(colors.text),
        lineStyle: { width: 1.5, color: colors.text, opacity: 0.8 },
        ...spreadMarks(runs),
        name: 'Your trades',
        data: actual,
        markLine: referenceLines(colors, zeroLine, ...ruin),
      },
    ],
  };
}

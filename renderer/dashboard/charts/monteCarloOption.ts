import { tradeCount } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../kit/charts/chartMarks';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { withLegend } from '../../kit/charts/withLegend';
import type { Simulation } from './useMonteCarlo';

/** The spread of the runs around the trader's own running total; `ruinLimit` draws the level of ruin. */
export function monteCarloOption(
  colors: ChartColors,
  { runs, result }: Simulation,
  ruinLimit: number | undefined,
): ChartOption {
  const { steps, p5, median, p95, worst, actual } = runs;
  const { format, formatShort } = result;
  const text = (place: number) => {
    const step = steps[place];
    if (step === undefined) return '';
    const line = (label: string, totals: readonly number[]) => [`${label}: `, bold(format(totals[place] ?? 0))];
    return chartTip(
      `After ${tradeCount(step)}`,
      line('95% of runs above', p5),
      line('Median', median),
      line('5% of runs above', p95),
      line('Worst run', worst),
      line('Your trades', actual),
    );
  };

  const band = { type: 'line', stack: 'band', stackStrategy: 'all', symbol: 'none', silent: true } as const;
  const hidden = { lineStyle: { opacity: 0 } };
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
  // A single point has no line that would show it.
  const showSymbol = steps.length === 1;
  const { legend, grid } = withLegend(colors);
  return {
    ...baseOption(colors),
    grid,
    legend: { ...legend, itemHeight: 8, data: ['5–95% of runs', 'Median', 'Worst run', 'Your trades'] },
    tooltip: axisTooltip(colors, text),
    xAxis: labelAxis(colors, steps.map(String), { boundaryGap: false }),
    yAxis: valueAxis(colors, formatShort),
    series: [
      { ...band, ...hidden, data: p5 },
      {
        ...band,
        ...hidden,
        name: '5–95% of runs',
        data: p95.map((high, place) => roundCents(high - (p5[place] ?? 0))),
        itemStyle: { color: colors.accent },
        areaStyle: { color: colors.accent, opacity: 0.16 },
      },
      { ...plainLine(colors.accent, 2), showSymbol, name: 'Median', data: median },
      { ...plainLine(colors.loss, 1.5, 'dashed'), showSymbol, name: 'Worst run', data: worst },
      {
        ...plainLine(colors.text),
        lineStyle: { width: 1.5, color: colors.text, opacity: 0.8 },
        showSymbol,
        name: 'Your trades',
        data: actual,
        markLine: referenceLines(colors, zeroLine, ...ruin),
      },
    ],
  };
}

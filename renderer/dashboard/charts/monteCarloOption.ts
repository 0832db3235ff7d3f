import { roundStep } from '../../../shared/stats/distributionOf';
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
import { INSIDE_LABELS } from './insideLabels';
import type { Simulation } from './useMonteCarlo';

const BAND = '5–95% of runs';

// The library would put a dot on each line of the legend.
const LINE = 'path://M0 0h14v2H0z';
const DASHES = 'path://M0 0h5v2H0zM9 0h5v2H9z';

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
  const marks = steps.length === 1 ? { showSymbol: true } : { symbol: 'none' };
  const { legend, grid } = withLegend(colors);
  return {
    ...baseOption(colors),
    grid,
    legend: {
      ...legend,
      itemHeight: 8,
      data: [
        { name: BAND, icon: 'rect', itemStyle: { opacity: 0.4 } },
        { name: 'Median', icon: LINE },
        { name: 'Worst run', icon: DASHES },
        { name: 'Your trades', icon: LINE },
      ],
    },
    tooltip: axisTooltip(colors, text),
    xAxis: labelAxis(colors, steps.map(String), {
      boundaryGap: false,
      axisLabel: { ...roundLabels(steps), ...INSIDE_LABELS },
    }),
    yAxis: valueAxis(colors, formatShort),
    series: [
      { ...band, ...hidden, data: p5 },
      {
        ...band,
        ...hidden,
        name: BAND,
        data: p95.map((high, place) => roundCents(high - (p5[place] ?? 0))),
        itemStyle: { color: colors.accent },
        areaStyle: { color: colors.accent, opacity: 0.16 },
      },
      { ...plainLine(colors.accent, 2), ...marks, name: 'Median', data: median },
      { ...plainLine(colors.loss, 1.5, 'dashed'), ...marks, name: 'Worst run', data: worst },
      {
        ...plainLine(colors.text),
        lineStyle: { width: 1.5, color: colors.text, opacity: 0.8 },
        ...marks,
        name: 'Your trades',
        data: actual,
        markLine: referenceLines(colors, zeroLine, ...ruin),
      },
    ],
  };
}

const LABELS = 10;

/** Few and round labels, although the steps themselves may be 4, 7, 11: each stands at the first step that reaches it. */
function roundLabels(steps: readonly number[]) {
  const apart = Math.max(1, roundStep((steps.at(-1) ?? 0) / LABELS));
  const last = (step: number) => Math.floor(step / apart) * apart;
  return {
    interval: (place: number) => last(steps[place] ?? 0) > last(steps[place - 1] ?? 0),
    formatter: (step: string) => String(last(Number(step))),
  };
}

/*
 * Turns the spread of simulated runs into the parts of a chart: legend entries, series, tooltip
 * lines and the axis below. The arrays of a spread run parallel, so one place picks a step and its
 * value in each of them. The library pairs legend entries with series by name, so a name changed
 * in one must change in the other.
 */
import { formatNumber } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import type { ChartColors } from './chartColors';
import { type AxisOption, labelAxis } from './chartOptions';
import { plainLine } from './chartSeries';
import { bold, type TipLine } from './chartTip';
import { countStep } from './countLabels';
import { LEGEND_DASHES, LEGEND_LINE } from './withLegend';

/** How far many simulated runs lie apart at each of some steps. */
export type RunSpread = {
  /**
   * In rising order: `stepAxis` takes the last one as the largest.
   */
  steps: readonly number[];
  p5: readonly number[];
  median: readonly number[];
  p95: readonly number[];
  worst: readonly number[];
};

const BAND = '5–95% of runs';

/** For `data` of a legend that is 8 high. */
export const SPREAD_LEGEND = [
  { name: BAND, icon: 'rect', itemStyle: { opacity: 0.4 } },
  { name: 'Median', icon: LEGEND_LINE },
  { name: 'Worst run', icon: LEGEND_DASHES },
];

/** A single point has no line that would show it. */
export function spreadMarks({ steps }: RunSpread) {
  return steps.length === 1 ? { showSymbol: true } : { symbol: 'none' };
}

export function spreadSeries(colors: ChartColors, spread: RunSpread) {
  const { p5, median, p95, worst } = spread;
  // The strategy `all` stacks across zero too. With p5 at -50 and p95 at 80 the height of 130 must
  // start at -50 to end at 80; by default only values of the same sign are added up.
  const band = { type: 'line', stack: 'band', stackStrategy: 'all', symbol: 'none', silent: true } as const;
  const hidden = { lineStyle: { opacity: 0 } };
  const marks = spreadMarks(spread);
  // The unseen floor at p5 has to come before the band, which holds just the height from p5 to p95
  // and is stacked on it.
  return [
    { ...band, ...hidden, data: [...p5] },
    {
      ...band,
      ...hidden,
      name: BAND,
      data: p95.map((high, place) => roundCents(high - (p5[place] ?? 0))),
      itemStyle: { color: colors.accent },
      areaStyle: { color: colors.accent, opacity: 0.16 },
    },
    { ...plainLine(colors.accent, 2), ...marks, name: 'Median', data: [...median] },
    { ...plainLine(colors.loss, 1.5, 'dashed'), ...marks, name: 'Worst run', data: [...worst] },
  ];
}

export function spreadTip(spread: RunSpread, place: number, format: (value: number) => string): TipLine[] {
  // A place beyond the arrays reads as 0.
  const line = (label: string, values: readonly number[]) => [`${label}: `, bold(format(values[place] ?? 0))];
  return [
    line('95% of runs above', spread.p5),
    line('Median', spread.median),
    line('5% of runs above', spread.p95),
    line('Worst run', spread.worst),
  ];
}

const LABELS = 10;

/** Few and round labels, although the steps themselves may be 4, 7, 11: each stands at the first step that reaches it. */
export function stepAxis(colors: ChartColors, steps: readonly number[]): AxisOption {
  const apart = countStep((steps.at(-1) ?? 0) / LABELS);
  // The round number a step has reached: if `apart` is 5, the steps 4, 7 and 11 give 0, 5 and 10.
  const last = (step: number) => Math.floor(step / apart) * apart;
  return labelAxis(colors, steps.map(String), {
    boundaryGap: false,
    axisLabel: {
      // So 7 and 11 get a label and 4 gets none. Before the first step 0 is assumed, so a first
      // step below `apart` stays bare.
      interval: (place: number) => last(steps[place] ?? 0) > last(steps[place - 1] ?? 0),
      formatter: (step: string) => formatNumber(last(Number(step))),
      alignMinLabel: 'left',
      alignMaxLabel: 'right',
    },
  });
}

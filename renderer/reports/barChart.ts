import type { ChartColors } from '../kit/charts/chartColors';
import { baseOption, labelAxis, valueAxis } from '../kit/charts/chartOptions';
import { signedBars } from '../kit/charts/chartSeries';
import { axisTooltip } from '../kit/charts/chartTooltips';
import type { ChartOption } from '../kit/charts/echarts';

type Bar = { label: string; result: number };

type BarChart = {
  bars: readonly Bar[];
  /** The place of the one that the page shows; the others are faded. */
  chosen?: number;
  barMaxWidth: number;
  formatShort: (result: number) => string;
  tip: (place: number) => string;
};

/** Margins of the charts on this page; the labels of the axes lie inside them. */
export const REPORT_GRID = { left: 8, right: 10, top: 10, bottom: 4 };

/** Lets a name that reaches past the plot stand clear of the lowest amount beside it. */
export const CLEAR_OF_AMOUNTS = { margin: 12 };

/** A result for each place: gains above zero, losses below. */
export function barChart(colors: ChartColors, { bars, chosen, barMaxWidth, formatShort, tip }: BarChart): ChartOption {
  const base = baseOption(colors);
  const tooltip = axisTooltip(colors, tip);
  const band = { type: 'shadow' as const, shadowStyle: { color: colors.border, opacity: 0.25 } };
  return {
    ...base,
    grid: { ...base.grid, ...REPORT_GRID },
    tooltip: { ...tooltip, axisPointer: band },
    xAxis: labelAxis(
      colors,
      bars.map(({ label }) => label),
      { axisLabel: CLEAR_OF_AMOUNTS },
    ),
    yAxis: valueAxis(colors, formatShort),
    series: {
      type: 'bar',
      barMaxWidth,
      data: signedBars(
        colors,
        bars.map(({ result }) => result),
        chosen,
      ),
    },
  };
}

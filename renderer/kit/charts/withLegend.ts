import type { ChartColors } from './chartColors';
import { baseOption } from './chartOptions';
import type { ChartOption } from './echarts';

// Icons for the entries of a legend: the library would put a dot on each line, which fills the gap between dashes.
export const LEGEND_LINE = 'path://M0 0h14v2H0z';
export const LEGEND_DASHES = 'path://M0 0h5v2H0zM9 0h5v2H9z';

/** Spread after `baseOption`: names the series at the top left, with room for them. A click hides or shows one. */
export function withLegend(colors: ChartColors) {
  return {
    grid: { ...baseOption(colors).grid, top: 30 },
    legend: {
      top: 0,
      left: 4,
      itemWidth: 14,
      itemHeight: 2,
      itemGap: 16,
      inactiveColor: colors.border,
      textStyle: { color: colors.muted, fontSize: 11 },
    },
  } satisfies ChartOption;
}

/*
 * Builds the option for one bar per month around a zero line. Axis labels, bar values and tooltip
 * rows all go by the index in months, so the three must keep the same order.
 */
import { formatCurrency, tradeCount } from '../../../shared/values/format';
import { shortMonth } from '../../journal/dateLabels';
import { axisMoney } from '../../journal/figures/axisMoney';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../kit/charts/chartMarks';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { barWidth, signedBars } from '../../kit/charts/chartSeries';
import { bold, chartTip, faint } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import type { PropMonth } from './propMonths';

export function monthlyOption(colors: ChartColors, months: readonly PropMonth[]): ChartOption {
  const tip = (place: number) => {
    const row = months[place];
    if (!row) return '';
    const result = bold(formatCurrency(row.pnl));
    // A month without trades still shows its result, but the tip leaves out the count and the
    // invitation to click, as there are no trades to open.
    if (row.trades === 0) return chartTip(shortMonth(row.month), result);
    return chartTip(shortMonth(row.month), [result, ` · ${tradeCount(row.trades)}`], faint('Click to open its trades'));
  };
  // In the tooltip, axisPointer must stay after the spread, so that this shaded column wins over
  // any pointer that axisTooltip sets.
  return {
    ...baseOption(colors),
    tooltip: {
      ...axisTooltip(colors, tip),
      axisPointer: { type: 'shadow', shadowStyle: { color: colors.muted, opacity: 0.12 } },
    },
    xAxis: labelAxis(
      colors,
      months.map(({ month }) => shortMonth(month)),
    ),
    yAxis: valueAxis(colors, axisMoney),
    series: {
      type: 'bar',
      barWidth: barWidth(months.length),
      data: signedBars(
        colors,
        months.map(({ pnl }) => pnl),
      ),
      markLine: referenceLines(colors, zeroLine),
    },
  };
}

import { formatCurrency, tradeCount } from '../../../shared/values/format';
import { axisMoney } from '../../journal/figures/axisMoney';
import type { ChartColors } from '../../kit/charts/chartColors';
import { baseOption, valueAxis } from '../../kit/charts/chartOptions';
import { chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { type RunSpread, SPREAD_LEGEND, spreadSeries, spreadTip, stepAxis } from '../../kit/charts/runSpread';
import { withLegend } from '../../kit/charts/withLegend';

/** The balances that simulated runs could have had after each number of trades. */
export function balanceOption(colors: ChartColors, balances: RunSpread): ChartOption {
  const tip = (place: number) =>
    chartTip(`After ${tradeCount(balances.steps[place] ?? 0)}`, ...spreadTip(balances, place, formatCurrency));
  const { legend, grid } = withLegend(colors);
  return {
    ...baseOption(colors),
    grid: { ...grid, left: 0, right: 0 },
    legend: { ...legend, itemHeight: 8, data: SPREAD_LEGEND },
    tooltip: axisTooltip(colors, tip),
    xAxis: stepAxis(colors, balances.steps),
    yAxis: valueAxis(colors, axisMoney, { scale: true }),
    series: spreadSeries(colors, balances),
  };
}

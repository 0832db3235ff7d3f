/*
 * Sorts the counted trades into ranges of results and draws one bar for the number of trades in
 * each. A range keeps its start, its name and its trades, so one list serves the axis, the
 * tooltip, the bars and the groups that a click opens. The place in that list ties a bar to its
 * trades, so its order must stay the same throughout.
 */
import { memo, useCallback, useMemo } from 'react';
import { distributionOf } from '../../../shared/stats/distributionOf';
import { group } from '../../../shared/trades/tradeGroup';
import { formatNumber } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { axisMoney } from '../../journal/figures/axisMoney';
import { useResultUnit } from '../../journal/resultUnit';
import { type ChartColors, signColor } from '../../kit/charts/chartColors';
import { CLICK_HINT } from '../../kit/charts/chartHints';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { barWidth } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { noResults } from './noResults';

/** How many trades ended in each range of results. */
export const DistributionChart = memo(function DistributionChart({ title, counted, show }: ChartPaneProps) {
  const { unit, value, format } = useResultUnit();
  // Results are rounded before they are sorted, so that a float remainder, such as
  // 0.30000000000000004 for 0.1 + 0.2, does not decide which range a trade lands in.
  const ranges = useMemo(
    () =>
      distributionOf(counted, (trade) => roundCents(value(trade))).map(({ from, to, items }) => ({
        from,
        name: `${format(from)} to ${format(to)}`,
        trades: items,
      })),
    [counted, value, format],
  );

  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const text = (place: number) => {
        const range = ranges[place];
        return range ? chartTip(range.name, bold(`${formatNumber(range.trades.length)} trades`)) : '';
      };
      // A bar takes its colour from the start of its range: one from -100 to 0 is coloured by the
      // sign of -100. The value axis counts trades, so its marks stay at least 1 apart and never
      // show half a trade.
      return {
        ...baseOption(colors),
        tooltip: axisTooltip(colors, text),
        xAxis: labelAxis(
          colors,
          // Not rounded: each bar begins at exactly this value.
          ranges.map(({ from }) => (unit === 'r' ? `${formatNumber(from)}R` : axisMoney(from))),
        ),
        yAxis: valueAxis(colors, formatNumber, { minInterval: 1 }),
        series: {
          type: 'bar',
          barWidth: barWidth(ranges.length, 88),
          data: ranges.map(({ from, trades }) => ({
            value: trades.length,
            itemStyle: { color: signColor(colors, from), borderRadius: 2 },
          })),
        },
      };
    },
    [ranges, unit],
  );

  // The groups are made on the click, in the order of the bars: the third bar has dataIndex 2 and
  // opens the third range.
  return (
    <ChartPane
      title={title}
      hint={`How many trades ended in each range of results. Each bar starts at the value under it.${CLICK_HINT}`}
      build={build}
      byColumn
      onPick={({ dataIndex }) =>
        show(
          title,
          'range',
          ranges.map(({ name, trades }) => group(name, trades)),
          dataIndex,
        )
      }
      note={noResults(counted)}
    />
  );
});

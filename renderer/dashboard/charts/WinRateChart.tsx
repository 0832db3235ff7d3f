/*
 * Draws the share of winners over a moving window of trading days, in a line coloured by the rate
 * itself. It reads `trades` rather than `counted`, so the unit of the results plays no part. The
 * list from `rollingWinRate` gives the axis, the points, the tooltips and the click groups their
 * common order; a day without a rate keeps its place and shows as a gap.
 */
import { memo, useCallback, useMemo } from 'react';
import { rollingWinRate } from '../../../shared/stats/rollingWinRate';
import { tradesByDay } from '../../../shared/stats/tradesByDay';
import { group } from '../../../shared/trades/tradeGroup';
import { formatDay, formatPercent, plural } from '../../../shared/values/format';
import { longDate } from '../../journal/dateLabels';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines } from '../../kit/charts/chartMarks';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { verticalGradient } from '../../kit/charts/gradients';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { dayLabels } from './insideLabels';
import { winRateColor, winRateStops } from './winRateColor';

/** Trading days in each window. */
const WINDOW = 10;

/** The share of winners over the last trading days; it judges by outcome, whatever the unit of the results. */
export const WinRateChart = memo(function WinRateChart({ title, trades, show }: ChartPaneProps) {
  const days = useMemo(() => rollingWinRate(trades, WINDOW), [trades]);

  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const { loss, profit } = colors;
      // Leaves out the days without a rate, as an empty list adds nothing here. A rate of 0 stays
      // in, since `??` only replaces null and undefined.
      const rates = days.flatMap(({ winRate }) => winRate ?? []);
      const high = rates.reduce((most, rate) => Math.max(most, rate), 0);
      // Starts from the highest rate, because a start of 0 would always win. Rates of 0.4 and 0.6
      // give a low of 0.4 and a high of 0.6; with no rates at all both are 0.
      const low = rates.reduce((least, rate) => Math.min(least, rate), high);
      const paint = winRateColor(high, loss, profit);
      const text = (place: number) => {
        const day = days[place];
        return day ? chartTip(formatDay(day.day), bold(day.winRate === null ? '—' : formatPercent(day.winRate))) : '';
      };
      // The line's gradient runs from the highest rate to the lowest, as that is the height of its
      // shape, while the area's runs down to 0, where the fill ends. Points are percentages with
      // one decimal: 0.4567 becomes 457 and then 45.7.
      return {
        ...baseOption(colors),
        tooltip: axisTooltip(colors, text),
        xAxis: labelAxis(
          colors,
          days.map(({ day }) => formatDay(day)),
          { boundaryGap: false, axisLabel: dayLabels(days) },
        ),
        yAxis: valueAxis(colors, (percent) => `${percent}%`, { min: 0, max: 100, interval: 25 }),
        series: {
          ...plainLine(paint, 2),
          // A gradient over a level line has no height and would paint nothing.
          lineStyle: {
            width: 2,
            color: high === low ? paint : verticalGradient(winRateStops(high, low, loss, profit)),
          },
          areaStyle: { color: verticalGradient(winRateStops(high, 0, loss, profit)), opacity: 0.2 },
          smooth: 0.2,
          showSymbol: days.length === 1,
          data: days.map(({ winRate }) => (winRate === null ? null : Math.round(winRate * 1000) / 10)),
          markLine: referenceLines(colors, { at: 50, opacity: 0.6 }),
        },
      };
    },
    [days],
  );

  const open = (place: number) => {
    // Grouped only on a click, since drawing doesn't need the trades themselves.
    const byDay = tradesByDay(trades);
    const groups = days.map(({ day }, last) => {
      // The window ends with the day itself and counts entries of `days`, not calendar days. Place
      // 12 takes `slice(3, 13)`, ten days; place 2 takes the first three. Without the `Math.max`,
      // a negative start would count from the end of the list.
      const window = days.slice(Math.max(0, last - WINDOW + 1), last + 1);
      return group(
        `${plural(window.length, 'trading day')} to ${longDate(day)}`,
        window.flatMap((shown) => byDay.get(shown.day) ?? []),
      );
    });
    show(title, 'day', groups, place);
  };

  return (
    <ChartPane
      title={title}
      hint={`On each trading day: winners ÷ (winners + losers) over the last ${WINDOW} trading days. The colour goes from red (30% or less) through amber (50%) to green (70% or more); the dashed line is 50%. Click a day to see the trades behind it.`}
      build={build}
      byColumn
      onPick={({ dataIndex }) => open(dataIndex)}
    />
  );
});

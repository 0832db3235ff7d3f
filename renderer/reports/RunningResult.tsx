/*
 * Draws a period's result as a line that grows trade by trade, in the result unit chosen for the
 * journal. The trades are turned into values, then into running totals, and the chart's points,
 * labels, tooltip and clicks find their trade by its index. Trades and totals must therefore keep
 * the same length and order.
 */
import { useCallback, useMemo } from 'react';
import { roundStep } from '../../shared/stats/distributionOf';
import { runningTotals } from '../../shared/stats/equityCurve';
import { entryDay } from '../../shared/time/tradingDay';
import type { StoredTrade } from '../../shared/trades/trade';
import { single } from '../../shared/trades/tradeGroup';
import { formatDay, formatNumber } from '../../shared/values/format';
import { useResultUnit } from '../journal/resultUnit';
import type { ChartColors } from '../kit/charts/chartColors';
import { baseOption, labelAxis, valueAxis } from '../kit/charts/chartOptions';
import { plainLine } from '../kit/charts/chartSeries';
import { bold, chartTip } from '../kit/charts/chartTip';
import { axisTooltip } from '../kit/charts/chartTooltips';
import { EChart } from '../kit/charts/EChart';
import type { ChartOption } from '../kit/charts/echarts';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import { CLEAR_OF_AMOUNTS, REPORT_GRID } from './barChart';

/**
 * The title goes into the chart's label for assistive technology, not onto the plot.
 */
type RunningResultProps = {
  title: string;
  /** In exit order. */
  trades: readonly StoredTrade[];
  show: ShowTrades;
};

/** With more trades than this the points would hide the line. */
const MAX_MARKED = 40;

/** The period's result after each trade. */
export function RunningResult({ title, trades, show }: RunningResultProps) {
  const { value, format, formatShort } = useResultUnit();
  // A change of unit brings a new value function, so the totals are worked out again along with
  // the tooltip's amounts.
  const totals = useMemo(() => runningTotals(trades.map(value)), [trades, value]);

  // Keeps its identity until the trades or the unit change. The label step is rounded up to a
  // whole number because it divides whole trade numbers: a step of 0.5 becomes 1 and labels each
  // trade, while a step of 5 labels the indexes 4, 9 and 14 as 5, 10 and 15.
  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const base = baseOption(colors);
      // About ten round numbers below the line.
      const step = Math.ceil(roundStep(trades.length / 10));
      // The day named is the day of entry while the line runs in exit order, so the dates may step
      // backwards from one point to the next. An index without a trade gives an empty text.
      const tip = (place: number) => {
        const trade = trades[place];
        if (!trade) return '';
        return chartTip(
          `Trade ${formatNumber(place + 1)} · ${formatDay(entryDay(trade))}`,
          [`${trade.symbol} `, bold(format(value(trade)))],
          ['Total ', bold(format(totals[place] ?? 0))],
        );
      };
      return {
        ...base,
        grid: { ...base.grid, ...REPORT_GRID },
        tooltip: axisTooltip(colors, tip),
        xAxis: labelAxis(
          colors,
          trades.map((_, place) => String(place + 1)),
          {
            boundaryGap: false,
            axisLabel: { ...CLEAR_OF_AMOUNTS, interval: (place: number) => (place + 1) % step === 0 },
          },
        ),
        yAxis: valueAxis(colors, formatShort),
        series: {
          ...plainLine(colors.accent, 2),
          data: totals,
          showSymbol: trades.length <= MAX_MARKED,
          symbolSize: 5,
          areaStyle: { color: colors.accent, opacity: 0.1 },
        },
      };
    },
    [trades, totals, value, format, formatShort],
  );

  return (
    <EChart
      build={build}
      label={`${title}: running result by trade`}
      byColumn
      onPick={({ dataIndex }) => show('Trade', 'trade', trades.map(single), dataIndex)}
    />
  );
}

/*
 * Plots each trade as a dot, with its best or worst open result across and its net result up,
 * beside a dashed line where the two are equal in size. One component draws both charts, and kind
 * picks the field, the direction of the line and the wording. The dots go through manyDots, so a
 * dot's indexes must be turned back into a trade's place before the tooltip or a click can use
 * them.
 */
import { memo, useCallback, useContext, useMemo } from 'react';
import { netPnl } from '../../../shared/trades/risk';
import { single } from '../../../shared/trades/tradeGroup';
import { formatCurrency, formatCurrencyWhole, formatDateTime } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import { ChartFrameContext } from '../../kit/charts/chartFrame';
import { axis, baseOption, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { itemTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { manyDots } from '../../kit/charts/manyDots';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { INSIDE_LABELS } from './insideLabels';

type Kind = 'mfe' | 'mae';

const HINTS: Record<Kind, string> = {
  mfe: 'Each dot is a trade: its best open profit (MFE) against its result. Dots on the dashed line kept all of it; far below it gave a lot back. Click a dot to open the trade.',
  mae: 'Each dot is a trade: the most it was down while open (MAE) against its result. Dots on the dashed line lost all of the heat they took. Click a dot to open the trade.',
};

export const MfeChart = memo((props: ChartPaneProps) => <ExcursionChart kind="mfe" {...props} />);
export const MaeChart = memo((props: ChartPaneProps) => <ExcursionChart kind="mae" {...props} />);

/** How far each trade went while it was open, against how it ended; always in dollars. */
function ExcursionChart({ kind, title, trades, show }: ChartPaneProps & { kind: Kind }) {
  const { large } = useContext(ChartFrameContext);
  // The open loss is plotted by its size, so both charts run to the right from 0. A trade that was
  // 200 up and ended at 150 is a dot at (200, 150), 50 below the line; one that was 80 down and
  // ended at -80 is at (80, -80), on it.
  const points = useMemo(
    () =>
      trades.map((trade) => ({
        x: kind === 'mfe' ? trade.maxOpenProfit : Math.abs(trade.maxOpenLoss),
        y: netPnl(trade),
      })),
    [kind, trades],
  );
  // Points stand in the order of trades, so the place that dots.indexOf gives back is also the
  // place in trades.
  const dots = useMemo(() => manyDots(points), [points]);
  // Both coordinates are handed over, as the dots are not evenly spaced across.
  const panZoomData = useMemo(
    () =>
      large ? { values: points.map(({ y }) => y), xs: points.map(({ x }) => x), dots: true, key: kind } : undefined,
    [large, points, kind],
  );

  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      // The dashed line ends at the largest excursion. Starting from 0, it shrinks to the origin
      // when there are no trades.
      const reach = points.reduce((most, { x }) => Math.max(most, x), 0);
      const text = (dataIndex: number, seriesIndex: number) => {
        const index = dots.indexOf(dataIndex, seriesIndex);
        const trade = index === undefined ? undefined : trades[index];
        if (!trade) return '';
        // The tooltip shows the field with its own sign, unlike the axis.
        const excursion = kind === 'mfe' ? trade.maxOpenProfit : trade.maxOpenLoss;
        return chartTip(formatDateTime(trade.entryTime), `${kind.toUpperCase()} ${formatCurrency(excursion)}`, [
          'P&L ',
          bold(formatCurrency(netPnl(trade))),
        ]);
      };
      // The dashed line comes after the dot series, so these keep the series indexes from 0 that
      // dots.indexOf is asked about. It is silent, so it takes no hover or click from the dots.
      return {
        ...baseOption(colors),
        tooltip: itemTooltip(colors, text),
        xAxis: axis(colors, {
          type: 'value',
          min: 0,
          splitLine: { show: false },
          axisLabel: { formatter: formatCurrencyWhole, ...INSIDE_LABELS },
        }),
        yAxis: valueAxis(colors, formatCurrencyWhole),
        series: [
          ...dots.series(colors),
          {
            ...plainLine(colors.muted, 1, 'dashed'),
            lineStyle: { width: 1, type: 'dashed', color: colors.muted, opacity: 0.7 },
            silent: true,
            clip: true,
            data: [
              [0, 0],
              [reach, kind === 'mfe' ? reach : -reach],
            ],
          },
        ],
      };
    },
    [kind, trades, points, dots],
  );

  // A pick that belongs to no trade is passed on as place -1, which matches no group.
  return (
    <ChartPane
      title={title}
      hint={HINTS[kind]}
      build={build}
      onPick={({ dataIndex, seriesIndex }) =>
        show(title, 'trade', trades.map(single), dots.indexOf(dataIndex, seriesIndex) ?? -1)
      }
      panZoomData={panZoomData}
    />
  );
}

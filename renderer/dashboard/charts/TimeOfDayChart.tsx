/*
 * Plots each trade as a dot, with its entry minute across and its result upwards. `points` keeps
 * the order of `counted`, and `dots` makes the series from it. A dot is known to the chart by its
 * series and its index there, so the tooltip and the click both go back through `dots.indexOf` to
 * find the trade.
 */
import { memo, useCallback, useContext, useMemo } from 'react';
import { entryMinute } from '../../../shared/time/entryTime';
import { single } from '../../../shared/trades/tradeGroup';
import { clock, formatDateTime } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { ChartFrameContext } from '../../kit/charts/chartFrame';
import { axis, baseOption, valueAxis } from '../../kit/charts/chartOptions';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { itemTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { manyDots } from '../../kit/charts/manyDots';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { clockStep, clockSteps, hoursAround } from './clockAxis';
import { INSIDE_LABELS } from './insideLabels';
import { noResults } from './noResults';

/** A dot for each trade, at the time it was entered. */
export const TimeOfDayChart = memo(function TimeOfDayChart({ title, counted, show }: ChartPaneProps) {
  const { unit, value, format, formatShort } = useResultUnit();
  const { large } = useContext(ChartFrameContext);
  const points = useMemo(() => counted.map((trade) => ({ x: entryMinute(trade), y: value(trade) })), [counted, value]);
  const dots = useMemo(() => manyDots(points), [points]);
  // `values` and `xs` are parallel lists in the order of `counted`. `xStep` picks the label
  // distance from the minutes in view: 330 of them get a label every 30.
  const panZoomData = useMemo(
    () =>
      large
        ? { values: points.map(({ y }) => y), xs: points.map(({ x }) => x), dots: true, key: unit, xStep: clockStep }
        : undefined,
    [large, points, unit],
  );

  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const text = (dataIndex: number, seriesIndex: number) => {
        // A dot that can't be traced to a trade gives an empty tooltip; the click passes -1 in
        // that case.
        const index = dots.indexOf(dataIndex, seriesIndex);
        const trade = index === undefined ? undefined : counted[index];
        return trade ? chartTip(formatDateTime(trade.entryTime), bold(format(value(trade)))) : '';
      };
      // Both ends of the day count as inside, so 1440 is still labelled and 1441 is not. Rounding
      // comes first because an axis value need not be a whole minute.
      const formatter = (minute: number) => (minute < 0 || minute > 24 * 60 ? '' : clock(Math.round(minute)));
      // Only the small pane gets bounds of its own: entries at minutes 577 and 650 give an axis
      // from 540 to 660 with hourly labels. The large one leaves them out and passes `panZoomData`
      // instead.
      return {
        ...baseOption(colors),
        tooltip: itemTooltip(colors, text),
        xAxis: axis(colors, {
          type: 'value',
          splitLine: { show: false },
          axisLabel: { formatter, ...INSIDE_LABELS },
          ...(!large && clockSteps(hoursAround(points))),
        }),
        yAxis: valueAxis(colors, formatShort),
        series: dots.series(colors),
      };
    },
    [counted, points, dots, large, value, format, formatShort],
  );

  return (
    <ChartPane
      title={title}
      hint="Each dot is a trade: when it was entered (as in the trade list), and its result. Click a dot to open the trade."
      build={build}
      onPick={({ dataIndex, seriesIndex }) =>
        show(title, 'trade', counted.map(single), dots.indexOf(dataIndex, seriesIndex) ?? -1)
      }
      panZoomData={panZoomData}
      note={noResults(counted)}
    />
  );
});

/*
 * Draws a line of average results for each window of trades, and turns a click into the trades
 * behind the nearest line. The averages are worked out once per trade list and unit in `lines`;
 * the option, the pan and zoom data and the click all read them by place, so a place must mean the
 * same trade there as in `counted`. Only a large pane hands its points over for panning and
 * zooming.
 */
import { memo, useCallback, useContext, useMemo } from 'react';
import { rollingAverage } from '../../../shared/stats/rollingAverage';
import { group } from '../../../shared/trades/tradeGroup';
import { formatNumber } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { ChartFrameContext } from '../../kit/charts/chartFrame';
import { baseOption, pointAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartPick } from '../../kit/charts/EChart';
import type { ChartOption } from '../../kit/charts/echarts';
import { withLegend } from '../../kit/charts/withLegend';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { nearestLine, type RollingLine } from './nearestLine';
import { noResults } from './noResults';

/**
 * Sizes in trades. The hint and the note on short lists repeat these numbers by hand, and `build`
 * gives out its paints by place, so a change here touches all of them.
 */
const WINDOWS = [10, 20, 50];

/** The average result of the last trades, after each trade. */
export const RollingChart = memo(function RollingChart({ title, counted, show }: ChartPaneProps) {
  const { unit, value, format, formatShort } = useResultUnit();
  const { large } = useContext(ChartFrameContext);
  const lines = useMemo((): RollingLine[] => {
    const results = counted.map(value);
    return WINDOWS.map((window) => ({ window, averages: rollingAverage(results, window) }));
  }, [counted, value]);
  // The points of all lines go into one flat list, so the same place can occur once per line in
  // `xs`; `values` and `xs` belong together by index.
  const panZoomData = useMemo(() => {
    const points = large ? lines.flatMap(pointsOf) : [];
    // Without a line there is nothing to move.
    if (points.length === 0) return undefined;
    return { values: points.map(([, average]) => average), xs: points.map(([place]) => place), key: unit };
  }, [large, lines, unit]);

  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const paints = [colors.accent, colors.warning, colors.muted];
      // Places count from 0 and trades from 1, so place 9 is headed "Trade 10". A line with no
      // average there shows a dash.
      const text = (place: number) =>
        chartTip(
          `Trade ${formatNumber(place + 1)}`,
          ...lines.map(({ window, averages }) => {
            const average = averages[place] ?? null;
            return [`Last ${window}: `, bold(average === null ? '—' : format(average))];
          }),
        );
      return {
        ...baseOption(colors),
        ...withLegend(colors),
        tooltip: axisTooltip(colors, text),
        xAxis: pointAxis(colors, counted.length),
        yAxis: valueAxis(colors, formatShort),
        series: lines.map((line, place) => {
          // Places without an average are left out, yet each point carries its own place, so the
          // line still starts at the right trade. A single point makes no line and needs its
          // symbol to be seen.
          const data = pointsOf(line);
          return {
            ...plainLine(paints[place] ?? colors.muted),
            name: `Last ${line.window} trades`,
            showSymbol: data.length === 1,
            clip: true,
            data,
          };
        }),
      };
    },
    [counted, lines, format, formatShort],
  );

  const open = ({ dataIndex, y = 0 }: ChartPick) => {
    // Where no line has an average at this place, there is no nearest one and the click does
    // nothing.
    const window = nearestLine(lines, dataIndex, y)?.window;
    if (window === undefined) return;
    // One group per trade, so the clicked place is also the place of its group. With a window of
    // 10, place 11 takes `slice(2, 12)`, while place 8 gets an empty group that only keeps the
    // places in step.
    const groups = counted.map((_, last) =>
      group(
        `Last ${window} trades to trade ${formatNumber(last + 1)}`,
        last + 1 < window ? [] : counted.slice(last + 1 - window, last + 1),
      ),
    );
    show(title, 'trade', groups, dataIndex);
  };

  return (
    <ChartPane
      title={title}
      hint="The average result of the last 10, 20 and 50 trades, after each trade (exit order). A line starts once there are enough trades. Click near a line to see the trades behind it."
      build={build}
      byColumn
      onPick={open}
      panZoomData={panZoomData}
      note={noResults(counted) || (counted.length < 10 && 'The first line starts at trade 10.')}
    />
  );
});

function pointsOf({ averages }: RollingLine): [place: number, average: number][] {
  return averages.flatMap((average, place) => (average === null ? [] : [[place, average]]));
}

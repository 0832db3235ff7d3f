/*
 * Draws how far the running result lies below its highest point so far, with one point for each
 * trade or for each trading day. The stored choice decides which results go into drawdownSeries,
 * and the falls that come out feed the line, the scale and the tooltip. In a large frame the same
 * falls also become pan and zoom data, whose full view then sets the axes. A click opens the trade
 * or day at that point, so points and groups must match one to one.
 */
import { memo, useCallback, useContext, useMemo } from 'react';
import { dailyResults } from '../../../shared/stats/dailyResults';
import { drawdownSeries } from '../../../shared/stats/drawdownSeries';
import { single } from '../../../shared/trades/tradeGroup';
import { formatDateTime, formatDay, formatNumber } from '../../../shared/values/format';
import { BALANCE_BY, type BalanceBy, isBalanceBy } from '../../journal/balanceBy';
import { dayGroups } from '../../journal/dayGroups';
import { useResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { ChartFrameContext } from '../../kit/charts/chartFrame';
import { CLICK_HINT } from '../../kit/charts/chartHints';
import { baseOption, pointAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { fullView } from '../../kit/charts/panZoomView';
import { Segmented } from '../../kit/choices/Segmented';
import { usePersistentState } from '../../kit/preferences/preferences';
import { ChartPane } from './ChartPane';
import type { ChartPaneProps } from './chartPanes';
import { noResults } from './noResults';

const WHEN: Record<BalanceBy, string> = {
  trade: 'After each trade (exit order)',
  day: 'At the end of each trading day',
};

/** Where the scale ends while nothing has been lost: the library's own would go up from zero. */
const UNFALLEN_BOTTOM = -3;

/** How far the running result stands below its high. */
export const DrawdownChart = memo(function DrawdownChart({ title, counted, show }: ChartPaneProps) {
  const { value, format, formatShort } = useResultUnit();
  const { large } = useContext(ChartFrameContext);
  // The choice is kept between visits; isBalanceBy checks the stored value.
  const [by, setBy] = usePersistentState<BalanceBy>('ui.dashboardDrawdownBy', 'trade', isBalanceBy);

  // Null means that the points are trades. The code below tests days for this, so results, names
  // and groups switch together.
  const days = useMemo(() => (by === 'day' ? dailyResults(counted, value) : null), [by, counted, value]);
  // Order matters here, as each fall is held against the high before it. Results of 100, -30, -20
  // and 60 run to 100, 70, 50 and 110, which gives falls of 0, -30, -50 and 0.
  const falls = useMemo(
    () => drawdownSeries(days ? days.map(({ result }) => result) : counted.map(value)),
    [days, counted, value],
  );
  // Undefined leaves the lower end to the library. An empty list also counts as unfallen, since
  // every is true for it.
  const bottom = falls.every((fall) => fall === 0) ? UNFALLEN_BOTTOM : undefined;
  const panZoomData = useMemo(
    () => (large ? { values: falls, bottom, key: by, ownView: true } : undefined),
    [large, falls, bottom, by],
  );

  // With pan and zoom data both axes take their limits from the full view; without, the scale runs
  // from bottom up to 0.
  const build = useCallback(
    (colors: ChartColors): ChartOption => {
      const dayAt = (place: number) => formatDay(days?.[place]?.day ?? '');
      // Trades are numbered from 1, so place 0 reads "Trade 1".
      const nameOf = (place: number) =>
        days ? dayAt(place) : `Trade ${formatNumber(place + 1)} · ${formatDateTime(counted[place]?.exitTime ?? '')}`;
      const text = (place: number) => {
        const fall = falls[place];
        // Tested against undefined because a fall of 0 is a real value: the result stands at its
        // high.
        return fall === undefined ? '' : chartTip(nameOf(place), bold(format(fall)));
      };
      const view = panZoomData && fullView(panZoomData);
      return {
        ...baseOption(colors),
        tooltip: axisTooltip(colors, text),
        xAxis: pointAxis(colors, falls.length, days ? dayAt : undefined, view && { min: view.x0, max: view.x1 }),
        yAxis: valueAxis(colors, formatShort, view ? { min: view.y0, max: view.y1 } : { min: bottom, max: 0 }),
        series: {
          ...plainLine(colors.loss),
          // A single point has no line that would show it.
          showSymbol: falls.length === 1,
          clip: true,
          data: falls.map((fall, place) => [place, fall]),
          areaStyle: { color: colors.loss, opacity: 0.16, origin: 0 },
        },
      };
    },
    [counted, days, falls, bottom, panZoomData, format, formatShort],
  );

  // The value of by also names the kind of group for show.
  return (
    <ChartPane
      title={title}
      hint={`${WHEN[by]}: how far the running total is below its highest point so far.${CLICK_HINT}`}
      corner={<Segmented tight label="Points" options={BALANCE_BY} value={by} onChange={setBy} />}
      build={build}
      byColumn
      onPick={({ dataIndex }) => show(title, by, days ? dayGroups(counted) : counted.map(single), dataIndex)}
      panZoomData={panZoomData}
      note={noResults(counted)}
    />
  );
});

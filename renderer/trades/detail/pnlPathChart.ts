import { DAY_MS } from '../../../shared/time/days';
import type { FoundPnlPath, PnlPathMarker, PnlPathPoint } from '../../../shared/trades/excursions';
import { formatNumber } from '../../../shared/values/format';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../kit/charts/chartMarks';
import { axis, baseOption, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine, resultLine } from '../../kit/charts/chartSeries';
import { bold, chartTip } from '../../kit/charts/chartTip';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import { axisTime, pathWithin, pointTime, shownRange } from './pnlPathView';
import { axisText, type PnlScale, scaleText } from './pnlScale';

type PathView = {
  path: FoundPnlPath;
  scale: PnlScale;
  /** What one unit of the scale is worth in dollars. */
  worth: number;
  zoomStep: number;
};

/** How the tips write a moment and a result. */
type TipTexts = Record<'time' | 'value', (value: number) => string>;

const MARKER_NAMES: Readonly<Record<PnlPathMarker['kind'], string>> = {
  entry: 'Entry',
  partial: 'Partial close',
  close: 'Full close',
};

/** A trade's result from entry to exit, and dashed what holding on would have brought. */
export function pnlPathChart({ path, scale, worth, zoomStep }: PathView, colors: ChartColors): ChartOption {
  const scaled = (points: readonly PnlPathPoint[]): PnlPathPoint[] => points.map(([time, pnl]) => [time, pnl / worth]);
  const view = shownRange(path, zoomStep);
  // What lies outside would stretch the axis of values.
  const shown = pathWithin(path, view);
  const [points, after] = [scaled(shown.points), scaled(shown.after)];
  const texts: TipTexts = { time: pointTime(path), value: scaleText(scale) };
  const base = baseOption(colors);

  return {
    ...base,
    // The times are a clock's readings, not instants.
    useUTC: true,
    animationDuration: 150,
    animationDurationUpdate: 150,
    // The usual way to make room for labels would lay them out twice, and midnight's could lose its place to a time's.
    // This one makes none at the right, where half of the last time reaches past the chart.
    grid: { ...base.grid, top: 18, right: 34, outerBoundsMode: 'none', containLabel: true },
    xAxis: axis(colors, {
      type: 'time',
      min: view.from,
      max: view.to,
      // Dates take more room than times.
      splitNumber: view.to - view.from > DAY_MS ? 4 : 6,
      // No label tells parts of a second.
      minInterval: 1000,
      splitLine: { show: false },
      axisLine: { show: false },
      // The mark of the entry hangs below its point, which may lie on the floor of the chart.
      axisLabel: { formatter: axisTime(view), margin: 14, showMinLabel: false, showMaxLabel: false },
    }),
    yAxis: valueAxis(colors, axisText(scale), { position: 'left' }),
    tooltip: axisTooltip(colors, (time) => pointTip(points, after, time, texts)),
    series: [
      { ...plainLine(colors.muted, 1.25, 'dashed'), data: after, z: 1 },
      {
        ...resultLine(
          colors,
          points.map(([, value]) => value),
        ),
        data: points,
        markLine: referenceLines(colors, zeroLine),
      },
      {
        type: 'scatter',
        data: shown.markers.map((marker) => markerPoint(marker, worth)),
        symbol: 'triangle',
        symbolSize: 11,
        itemStyle: { color: colors.text, borderColor: colors.surface, borderWidth: 1, opacity: 1 },
        z: 3,
        tooltip: {
          trigger: 'item',
          formatter: ({ dataIndex }: { dataIndex: number }) => markerTip(shown.markers[dataIndex], worth, texts),
        },
      },
    ],
  };
}

/** Entries point up from below the line, exits down from above it. */
function markerPoint({ time, pnl, kind }: PnlPathMarker, worth: number) {
  const isEntry = kind === 'entry';
  return { value: [time, pnl / worth], symbolRotate: isEntry ? 0 : 180, symbolOffset: [0, isEntry ? 7 : -7] };
}

function pointTip(
  points: readonly PnlPathPoint[],
  after: readonly PnlPathPoint[],
  time: number,
  texts: TipTexts,
): string {
  const own = points.find(([at]) => at === time);
  const [, value] = own ?? after.find(([at]) => at === time) ?? [];
  if (value === undefined) return '';
  return chartTip(texts.time(time), own ? bold(texts.value(value)) : [bold(texts.value(value)), ' if held on']);
}

function markerTip(marker: PnlPathMarker | undefined, worth: number, texts: TipTexts): string {
  if (!marker) return '';
  const { kind, quantity, time, pnl } = marker;
  return chartTip(
    `${MARKER_NAMES[kind]} · ${formatNumber(quantity)} at ${texts.time(time)}`,
    bold(texts.value(pnl / worth)),
  );
}

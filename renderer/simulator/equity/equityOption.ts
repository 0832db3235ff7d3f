/*
 * Turns the places of two runs into chart options: a dashed line as traded and a solid one
 * simulated, with legend, tooltip and axes. A place on the axis is the index into days for the
 * date labels, and the same number leads equityTip to the trades. The mark decides what is pointed
 * out on both lines: the span of the largest drawdown, the end of the curve, or both for the
 * ratio. The limits of the axes come from the view that the caller passes in.
 */
import type { LineSeriesOption } from 'echarts/charts';
import type { MarkAreaComponentOption, MarkPointComponentOption } from 'echarts/components';
import { format } from 'echarts/core';
import type { SimRun } from '../../../shared/edge/simulation/simulate';
import { formatCurrency, formatDay, formatNumber } from '../../../shared/values/format';
import { axisMoney } from '../../journal/figures/axisMoney';
import type { ChartColors } from '../../kit/charts/chartColors';
import { referenceLines } from '../../kit/charts/chartMarks';
import { baseOption, edgeLabels, pointAxis, valueAxis } from '../../kit/charts/chartOptions';
import { plainLine } from '../../kit/charts/chartSeries';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import type { ChartOption } from '../../kit/charts/echarts';
import type { PanZoomView } from '../../kit/charts/panZoomView';
import { LEGEND_DASHES, LEGEND_LINE, withLegend } from '../../kit/charts/withLegend';
import { ratioText } from '../results/runTexts';
import type { EquityPlaces, RunPlaces } from './equityPlaces';
import { equityTip } from './equityTip';

/** The figure of a comparison that the chart points out. */
export type EquityMark = 'net' | 'drawdown' | 'ratio';

/** As wide as any, however dates are written. */
const WIDE_DATE = '2000-05-30';

type EquityRuns = { asTraded: SimRun; simulated: SimRun; simulatedName: string };

/**
 * ECharts ties a legend entry to its line by name, so the names in the legend's data must be the
 * very ones given to the two series.
 */
export function equityOption(
  colors: ChartColors,
  equity: EquityPlaces,
  { asTraded, simulated, simulatedName }: EquityRuns,
  mark: EquityMark | null,
  { x0, x1, y0, y1 }: PanZoomView,
): ChartOption {
  const { days, step, start } = equity;
  const { grid, legend } = withLegend(colors);
  // The axis can ask for a place between two points, so it is rounded to the nearest: 2.4 gives
  // the day of place 2.
  const dayText = (place: number) => formatDay(days[Math.round(place)] ?? '');
  const placeText = (place: number) => {
    if (step === 'day') return dayText(place);
    // The test comes before the rounding, so everything below 1 counts as the start and gets no
    // text, while 1.6 becomes Trade 2.
    return place < 1 ? '' : `Trade ${formatNumber(Math.round(place))}`;
  };
  // Both lines are made here and differ only in their look. A mark that isn't wanted is undefined,
  // which leaves it out of the series.
  const series = (name: string, run: SimRun, places: RunPlaces, look: SeriesLook): LineSeriesOption => ({
    ...plainLine(look.paint, look.width, look.type),
    name,
    clip: true,
    data: flatData(places.curve),
    markArea: mark === 'drawdown' || mark === 'ratio' ? fallArea(name, run, places, look) : undefined,
    markPoint: mark === 'net' || mark === 'ratio' ? endPoint(colors, run, places, look, mark) : undefined,
  });
  // The base options are spread first, so the entries after them win where both set the same key.
  return {
    ...baseOption(colors),
    grid: { ...grid, left: 0, right: 0, top: 40, bottom: 4 },
    legend: {
      ...legend,
      data: [
        { name: 'As traded', icon: LEGEND_DASHES },
        { name: simulatedName, icon: LEGEND_LINE },
      ],
    },
    animationDurationUpdate: 0,
    tooltip: axisTooltip(colors, (place) => equityTip(equity, Math.round(place), simulatedName), {
      x: placeText,
      y: axisMoney,
    }),
    xAxis: pointAxis(colors, days.length, dayText, {
      min: x0,
      max: x1,
      // Short of room, every other date goes only if all are equally wide, and only a background makes the width count.
      axisLabel: {
        ...edgeLabels(true),
        width: format.getTextRect(formatDay(WIDE_DATE), `11px ${colors.font}`).width,
        backgroundColor: 'transparent',
      },
    }),
    yAxis: valueAxis(colors, axisMoney, { min: y0, max: y1, splitNumber: 5 }),
    series: [
      series('As traded', asTraded, equity.asTraded, {
        paint: colors.muted,
        text: colors.muted,
        fall: colors.muted,
        fallText: colors.muted,
        labelAt: 'insideBottom',
        width: 1.5,
        type: 'dashed',
      }),
      {
        ...series(simulatedName, simulated, equity.simulated, {
          paint: colors.accent,
          text: colors.accentText,
          fall: colors.loss,
          fallText: colors.lossText,
          // Above the plot, where neither curve nor the name of its end can lie under it.
          labelAt: 'top',
          width: 2,
          type: 'solid',
        }),
        markLine: referenceLines(colors, { at: start, type: 'solid', color: colors.border }),
      },
    ],
  };
}

/** The chart library takes the points as one list too, which its types leave out. */
function flatData(points: Float64Array): LineSeriesOption['data'] {
  // The cast changes nothing at run time: the chart gets the Float64Array itself, with place and
  // balance in turn, and no pair is created per point.
  return points as unknown as LineSeriesOption['data'];
}

type SeriesLook = {
  /**
   * Of the line and of the dot at its end.
   */
  paint: string;
  /**
   * Of the label beside that dot.
   */
  text: string;
  /** Of its largest fall. */
  fall: string;
  /**
   * Of the label that names the fall.
   */
  fallText: string;
  labelAt: 'insideBottom' | 'top';
  width: number;
  type: 'solid' | 'dashed';
};

/**
 * Shades the stretch of a run's largest fall and labels it with the run's name and the amount.
 */
function fallArea(
  name: string,
  { drawdownSpan, maxDrawdown }: SimRun,
  { places }: RunPlaces,
  look: SeriesLook,
): MarkAreaComponentOption | undefined {
  // A run that never fell has no span, and then nothing is shaded.
  if (!drawdownSpan) return undefined;
  // The span counts the trades taken, whereas the axis counts places, so both ends are looked up.
  // If the trades taken have the places 1, 2 and 4, a span from index 1 to 2 is shaded from place
  // 2 to 4. An index without a place falls back to 0, the start.
  const from = places[drawdownSpan.from] ?? 0;
  const to = places[drawdownSpan.to] ?? 0;
  return {
    silent: true,
    animation: false,
    itemStyle: { color: look.fall, opacity: 0.12 },
    label: {
      position: look.labelAt,
      formatter: `${name}: ${formatCurrency(maxDrawdown)}`,
      color: look.fallText,
      fontSize: 11,
    },
    data: [[{ xAxis: from }, { xAxis: to }]],
  };
}

/**
 * Puts a dot at the end of a curve with the net or the ratio to its left. The last two numbers of
 * the curve are its last place and balance, so 0, 100, 1, 110 puts the dot at 1 and 110. A run
 * without trades still has the pair of the start, which then carries the dot.
 */
function endPoint(
  colors: ChartColors,
  run: SimRun,
  { curve }: RunPlaces,
  look: SeriesLook,
  mark: 'net' | 'ratio',
): MarkPointComponentOption {
  return {
    silent: true,
    animation: false,
    symbol: 'circle',
    symbolSize: 8,
    itemStyle: { color: look.paint },
    label: {
      position: 'left',
      formatter: mark === 'net' ? formatCurrency(run.net) : `${ratioText(run)} per $1 of drawdown`,
      color: look.text,
      fontSize: 11,
      fontWeight: 600,
      backgroundColor: colors.surface,
      padding: [2, 4],
      borderRadius: 3,
    },
    data: [{ name: '', coord: [...curve.slice(-2)] }],
  };
}

import type { LineSeriesOption } from 'echarts/charts';
import { type ChartColors, signColor } from '../../../kit/charts/chartColors';
import { referenceLines, zeroLine } from '../../../kit/charts/chartMarks';
import { type AxisOption, edgeLabels, labelAxis, valueAxis } from '../../../kit/charts/chartOptions';
import { plainLine, signedBars } from '../../../kit/charts/chartSeries';
import type { ChartOption } from '../../../kit/charts/echarts';
import { svgChart } from '../../../kit/charts/svgChart';
import type { ReportPalette } from './reportPalettes';

type Size = { width: number; height: number };
type FormatShort = (value: number) => string;

/** On the cover of a trading report, where two stand side by side. */
export const CHART_SIZE: Size = { width: 360, height: 190 };
const PATH_SIZE: Size = { width: 300, height: 140 };

const LABEL = { fontSize: 9 };
/** Pixels that a letter of them takes, letters that fit between two of them, and pixels that the amounts take. */
const LETTER = 5;
const GAP = 4;
const AMOUNTS = 60;

/** The running result after each trade. */
export function cumulativeChart(
  values: readonly number[],
  palette: ReportPalette,
  formatShort: FormatShort,
  { width, height }: Size = { width: 700, height: 220 },
): string {
  const colors = colorsOf(palette);
  const paint = signColor(colors, values.at(-1) ?? 0);
  const series: LineSeriesOption = {
    ...plainLine(paint, 2),
    // A single value has no line that would show it.
    showSymbol: values.length === 1,
    data: [...values],
    areaStyle: { color: paint, opacity: 0.12, origin: 0 },
    markLine: referenceLines(colors, zeroLine),
  };
  const labels = values.map((_, place) => String(place + 1));
  return svgChart({ ...axes(colors, formatShort, labels, width), series }, width, height);
}

export function dailyChart(
  days: readonly { label: string; result: number }[],
  palette: ReportPalette,
  formatShort: FormatShort,
  { width, height }: Size = { width: 700, height: 200 },
): string {
  const colors = colorsOf(palette);
  const labels = days.map(({ label }) => label);
  const data = signedBars(
    colors,
    days.map(({ result }) => result),
  );
  const option = {
    ...axes(colors, formatShort, labels, width),
    series: { type: 'bar' as const, data, barMaxWidth: 18 },
  };
  return svgChart(option, width, height);
}

type TradePath = {
  points: readonly { label: string; pnl: number }[];
  mae: number;
  mfe: number;
};

/** One trade from its entry to its last exit, between how far it went against the trader and in favour. */
export function tradePathChart({ points, mae, mfe }: TradePath, palette: ReportPalette, formatShort: FormatShort) {
  const colors = colorsOf(palette);
  const paint = signColor(colors, points.at(-1)?.pnl ?? 0);
  const { grid, ...shared } = axes(
    colors,
    formatShort,
    points.map(({ label }) => label),
    PATH_SIZE.width,
    {
      min: ({ min }) => Math.min(min, mae),
      max: ({ max }) => Math.max(max, mfe),
      axisLabel: { ...LABEL, ...edgeLabels(true) },
    },
  );
  const series: LineSeriesOption = {
    ...plainLine(paint, 2),
    showSymbol: true,
    symbolSize: 5,
    data: points.map(({ pnl }) => pnl),
    markLine: {
      silent: true,
      symbol: 'none',
      data: [
        guideLine(palette, mfe, palette.profit, 'MFE'),
        guideLine(palette, mae, palette.loss, 'MAE'),
        guideLine(palette, 0, palette.muted),
      ],
    },
  };
  // The label of the upper line stands above it.
  return svgChart({ ...shared, grid: { ...grid, top: 18 }, series }, PATH_SIZE.width, PATH_SIZE.height);
}

function guideLine({ surface }: ReportPalette, at: number, color: string, label = '') {
  // The rim keeps the word readable where another line runs through it.
  const rim = { textBorderColor: surface, textBorderWidth: 3 };
  return {
    yAxis: at,
    lineStyle: { type: 'dashed' as const, width: 1, color },
    label: { ...LABEL, ...rim, color, formatter: label, position: 'insideEndTop' as const },
  };
}

function axes(
  colors: ChartColors,
  formatShort: FormatShort,
  labels: readonly string[],
  width: number,
  values: AxisOption = {},
) {
  // The chart's own choice leaves single labels out of a crowded row, which then reads unevenly.
  const longest = labels.reduce((most, { length }) => Math.max(most, length), 0);
  const every = Math.ceil((labels.length * (longest + GAP) * LETTER) / (width - AMOUNTS));
  return {
    grid: { left: 8, right: 12, top: 12, bottom: 8, outerBoundsMode: 'same', outerBoundsContain: 'axisLabel' },
    xAxis: labelAxis(colors, labels, { axisLabel: { ...LABEL, interval: every - 1 } }),
    yAxis: valueAxis(colors, formatShort, Object.assign({ axisLabel: LABEL }, values)),
  } satisfies ChartOption;
}

function colorsOf({ profit, loss, accent, text, muted, border, surface }: ReportPalette): ChartColors {
  return {
    profit,
    loss,
    accent,
    profitText: profit,
    lossText: loss,
    accentText: accent,
    warning: muted,
    text,
    muted,
    border,
    surface,
    font: 'Arial, Helvetica, sans-serif',
  };
}

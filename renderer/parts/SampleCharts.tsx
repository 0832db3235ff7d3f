/*
 * Draws three charts from computed series that are made once, when the module loads. `CHARTS`
 * feeds both the expandable charts on the page and the enlarged view, and `shown` holds the id of
 * the enlarged one. Each chart hands `EChart` a function that turns the theme's colours into an
 * option, with pan and zoom data passed beside it where the chart has any. `ChartFrameContext`
 * tells a chart whether it is drawn large, since the same elements serve both places.
 */
import { useCallback, useContext, useMemo, useState } from 'react';
import { formatCurrency, formatCurrencyWhole } from '../../shared/values/format';
import { ChartBox } from '../kit/charts/ChartBox';
import { ChartFitHint } from '../kit/charts/ChartFitHint';
import type { ChartColors } from '../kit/charts/chartColors';
import { ChartFrameContext } from '../kit/charts/chartFrame';
import { ZOOM_HINT } from '../kit/charts/chartHints';
import { referenceLines, zeroLine } from '../kit/charts/chartMarks';
import { baseOption, edgeLabels, pointAxis, valueAxis } from '../kit/charts/chartOptions';
import { fadingFill, plainLine, resultLine } from '../kit/charts/chartSeries';
import { bold, chartTip } from '../kit/charts/chartTip';
import { axisTooltip, itemTooltip } from '../kit/charts/chartTooltips';
import { EChart } from '../kit/charts/EChart';
import { EnlargedChart } from '../kit/charts/EnlargedChart';
import { ExpandableChart } from '../kit/charts/ExpandableChart';
import type { ChartOption } from '../kit/charts/echarts';
import { manyDots } from '../kit/charts/manyDots';
import { fullView, type PanZoomData } from '../kit/charts/panZoomView';
import { withLegend } from '../kit/charts/withLegend';
import styles from './PartsPage.module.css';

/**
 * These elements are made before the series below have their values. That works because the chart
 * components are hoisted function declarations and read the series only when they render; as
 * `const` arrow functions they would throw here.
 */
const CHARTS = [
  { id: 'lines', title: 'Two long lines', chart: <LinesChart /> },
  { id: 'result', title: 'Running result', chart: <ResultChart /> },
  { id: 'dots', title: 'Many dots', chart: <DotsChart /> },
];

/** Charts as long as ten years of trading make them. */
export function SampleCharts() {
  const [shown, setShown] = useState<string>();
  return (
    <>
      {CHARTS.map(({ id, chart }) => (
        <ExpandableChart key={id} onExpand={() => setShown(id)}>
          {chart}
        </ExpandableChart>
      ))}
      <EnlargedChart charts={CHARTS} shown={shown} onShow={setShown} />
    </>
  );
}

/**
 * Adds a slope, a sine wave of ±900 and a jitter from 0 to `noise` − 1. Nothing is random, so each
 * load draws the same chart. Index 1 of `TRADED` is 0.4 + 900 × sin(1/700) + 7919 % 40, about 0.4
 * + 1.3 + 39 = 40.7.
 */
const wave = (count: number, length: number, slope: number, noise: number) =>
  Array.from(
    { length: count },
    (_, index) => slope * index + 900 * Math.sin(index / length) + ((index * 7919) % noise),
  );

const TRADED = wave(20_000, 700, 0.4, 40);
const SIMULATED = wave(20_000, 1100, 0.6, 40);
/**
 * Both lines laid end to end, with `values[i]` belonging to `xs[i]`. The x values therefore start
 * again at 0 for the second line, at place 20,000, and the two lists must keep the same order.
 */
const BALANCES: PanZoomData = {
  values: [...TRADED, ...SIMULATED],
  xs: [...TRADED.keys(), ...SIMULATED.keys()],
  key: 'balances',
  ownView: true,
  dragToUnlock: true,
};

function LinesChart() {
  return (
    <Box title="Two long lines" hint={`They move and zoom in their page too.${ZOOM_HINT}`}>
      <ChartFitHint />
      <EChart label="Two long lines" build={linesChart} panZoomData={BALANCES} />
    </Box>
  );
}

/**
 * Takes the bounds of both axes from `fullView(BALANCES)`, the same data that `EChart` gets for
 * panning, so the first view is framed from both lines together.
 */
function linesChart(colors: ChartColors): ChartOption {
  const { x0, x1, y0, y1 } = fullView(BALANCES);
  // Rounds before it adds one, as trades are counted from 1 and places from 0: 11.6 becomes 12 and
  // reads 'Trade 13'.
  const trade = (index: number) => `Trade ${Math.round(index) + 1}`;
  const text = (index: number) =>
    chartTip(
      trade(index),
      ['As traded: ', bold(formatCurrency(TRADED[index] ?? 0))],
      ['Simulated: ', bold(formatCurrency(SIMULATED[index] ?? 0))],
    );
  return {
    ...baseOption(colors),
    ...withLegend(colors),
    tooltip: axisTooltip(colors, text, { x: trade, y: formatCurrency }),
    xAxis: pointAxis(colors, TRADED.length, undefined, { min: x0, max: x1 }),
    yAxis: valueAxis(colors, formatCurrencyWhole, { min: y0, max: y1, axisLabel: edgeLabels(true) }),
    series: [
      { ...plainLine(colors.muted, 1.5, 'dashed'), name: 'As traded', data: TRADED.map((value, x) => [x, value]) },
      {
        ...plainLine(colors.accent, 2),
        name: 'Simulated',
        data: SIMULATED.map((value, x) => [x, value]),
        areaStyle: fadingFill(colors.accent),
      },
    ],
  };
}

const RESULTS = wave(240, 30, 2, 463);

function ResultChart() {
  return (
    <Box title="Running result" hint="Green above zero, red below.">
      <EChart label="Running result" build={resultChart} />
    </Box>
  );
}

/**
 * The order inside `series` matters: `data` comes after the spread of `resultLine`, so the [x,
 * value] pairs replace any data set there.
 */
function resultChart(colors: ChartColors): ChartOption {
  // `as const` keeps 'left' a literal type instead of widening it to string.
  const limit = { at: -500, color: colors.loss, labelColor: colors.lossText, label: 'Limit', labelAt: 'left' } as const;
  return {
    ...baseOption(colors),
    tooltip: axisTooltip(colors, (index) => chartTip(`Trade ${index + 1}`, bold(formatCurrency(RESULTS[index] ?? 0)))),
    xAxis: pointAxis(colors, RESULTS.length),
    yAxis: valueAxis(colors, formatCurrencyWhole),
    series: {
      ...resultLine(colors, RESULTS),
      data: RESULTS.map((value, x) => [x, value]),
      markLine: referenceLines(colors, zeroLine, limit),
    },
  };
}

/**
 * With a length of 1 the sine jumps from dot to dot, which scatters the dots instead of drawing a
 * line. The jitter runs from 0 to 462, so taking off 230 roughly centres it on zero. The x values
 * stay within 0 to 389: index 1 gives 7919 % 390 = 119, and index 4 gives 86.
 */
const DOTS = wave(50_000, 1, 0, 463).map((y, index) => ({ x: (index * 7919) % 390, y: y - 230 }));
const DOTS_DATA: PanZoomData = { values: DOTS.map(({ y }) => y), xs: DOTS.map(({ x }) => x), dots: true, key: 'dots' };

/**
 * Gets pan and zoom data only when drawn large; on the page it is passed undefined.
 */
function DotsChart() {
  const { large } = useContext(ChartFrameContext);
  // Undefined until a dot is picked, and again when a pick matches no dot. The output compares
  // with undefined because dot 0 is a valid pick.
  const [picked, setPicked] = useState<number>();
  // `DOTS` never changes, so the 50,000 dots are prepared once for each mounted chart.
  const dots = useMemo(() => manyDots(DOTS), []);
  // Depends on `dots` and `large` but not on `picked`, so naming a dot in the corner rerenders the
  // box without giving `EChart` a new `build`.
  const build = useCallback(
    (colors: ChartColors): ChartOption => ({
      ...baseOption(colors),
      tooltip: itemTooltip(colors, (dataIndex, seriesIndex) => {
        // A `dataIndex` counts within its own series, so both numbers are needed to get back to
        // the place in `DOTS`. Without a match the tip is empty.
        const index = dots.indexOf(dataIndex, seriesIndex);
        return index === undefined ? '' : chartTip(`Dot ${index}`, bold(formatCurrency(DOTS[index]?.y ?? 0)));
      }),
      xAxis: pointAxis(colors, 391, String, { axisLabel: edgeLabels(large) }),
      yAxis: valueAxis(colors, formatCurrencyWhole, { axisLabel: edgeLabels(large) }),
      series: dots.series(colors),
    }),
    [dots, large],
  );
  return (
    <Box
      title="Many dots"
      hint="A click names the dot."
      corner={<output>{picked !== undefined && `Dot ${picked}`}</output>}
    >
      <EChart
        label="Many dots"
        build={build}
        onPick={({ dataIndex, seriesIndex }) => setPicked(dots.indexOf(dataIndex, seriesIndex))}
        panZoomData={large ? DOTS_DATA : undefined}
      />
    </Box>
  );
}

/**
 * `className` comes after the spread, so one given by the caller has no effect: the class is
 * `styles.chart` on the page and none when large.
 */
function Box(props: Parameters<typeof ChartBox>[0]) {
  const { large } = useContext(ChartFrameContext);
  return <ChartBox {...props} className={large ? undefined : styles.chart} />;
}

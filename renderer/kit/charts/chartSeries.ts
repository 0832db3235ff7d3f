import type { LineSeriesOption } from 'echarts/charts';
import { type ChartColors, signColor } from './chartColors';
import { verticalGradient, zeroSplitStops } from './gradients';

/** Bars take a share of their place, so that they fill an enlarged chart too, but none more than a fifth of the chart. */
export function barWidth(count: number, share = 64): string {
  return `${Math.min(share, 20 * count)}%`;
}

/** How faint a bar is while another one is chosen. */
const FADED = 0.35;

/** A bar's data for each value: gains and losses in their colours; with a chosen one, the others are faded. */
export function signedBars(colors: ChartColors, values: readonly number[], chosen?: number) {
  return values.map((value, index) => ({
    value,
    itemStyle: {
      color: signColor(colors, value),
      borderRadius: 2,
      opacity: chosen === undefined || chosen === index ? 1 : FADED,
    },
  }));
}

/** A line without point marks; a dot stands where the pointer is. */
export function plainLine(paint: string, width = 1.5, type: 'solid' | 'dashed' | 'dotted' = 'solid') {
  return {
    type: 'line',
    showSymbol: false,
    symbol: 'circle',
    symbolSize: 6,
    itemStyle: { color: paint },
    lineStyle: { width, type, color: paint },
  } satisfies LineSeriesOption;
}

/** Marks each point of a line that is short enough for them to stand apart. */
export function pointMarks(count: number, most = 60) {
  return { showSymbol: count <= most, symbolSize: 4 };
}

/** A running result, filled to zero and no further: the profit colour above it, the loss colour below. */
export function resultLine(colors: ChartColors, values: readonly number[]) {
  const [first = 0] = values;
  const high = values.reduce((most, value) => Math.max(most, value), first);
  const low = values.reduce((least, value) => Math.min(least, value), first);
  const split = (top: number, bottom: number) =>
    verticalGradient(zeroSplitStops(top, bottom, colors.profit, colors.loss));
  return {
    ...plainLine(colors.text),
    lineStyle: { width: 1.5, color: split(high, low) },
    areaStyle: { color: split(Math.max(0, high), Math.min(0, low)), opacity: 0.16, origin: 0 },
  } satisfies LineSeriesOption;
}

/** A fill under a line that fades away downwards, from a fifth of the line's colour to none of it. */
export function fadingFill(paint: string) {
  return {
    color: verticalGradient([
      { offset: 0, color: `${paint}33` },
      { offset: 1, color: `${paint}00` },
    ]),
    // From zero a line below it would be filled upwards, strongest where it should end.
    origin: 'start',
  } as const;
}

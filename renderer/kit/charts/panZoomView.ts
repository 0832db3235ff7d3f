/** What a chart that moves and zooms shows; read afresh at every use. */
export type PanZoomData = {
  /** The values that the vertical range is fitted to. */
  values: readonly number[];
  /** The vertical range reaches at least down to it. */
  bottom?: number;
  /** The place of each value; without it, its index. */
  xs?: readonly number[];
  /** Dots may lie anywhere and need room at both ends; a line runs from edge to edge. */
  dots?: boolean;
  /** What the series is: a new key, or another number of values, starts again from the full view. */
  key: string;
  /** The option already draws the full view, and a new series draws itself in afresh. */
  ownView?: boolean;
  /** On pages that scroll: the wheel zooms only after the chart has been dragged. */
  dragToUnlock?: boolean;
  /** The way between two labels of the axis below, for the width shown, where round numbers would be odd places. */
  xStep?: (width: number) => number;
};

export type PanZoomView = { x0: number; x1: number; y0: number; y1: number };
type Range = [low: number, high: number];

/** So few points of a line keep room for their labels at both ends. */
const FEW = 12;

/** The whole series from left to right. */
export function fullX({ values, xs, dots }: PanZoomData): Range {
  const [low, high] = (xs ? extent(xs) : undefined) ?? [0, Math.max(0, values.length - 1)];
  let margin = high - low < FEW ? 0.5 : 0;
  if (dots) margin = Math.max(0.03 * (high - low), 0.01 * Math.abs(high), 1e-6);
  return [low - margin, high + margin];
}

/** The values between two places, with a margin; nothing when none lies there. */
export function fitY({ values, bottom, xs }: PanZoomData, x0: number, x1: number): Range | undefined {
  const isShown = (x: number | undefined) => x !== undefined && x >= x0 && x <= x1;
  const found = xs
    ? extent(values, (index) => isShown(xs[index]))
    : extent(values.slice(Math.max(0, Math.floor(x0)), Math.max(0, Math.ceil(x1) + 1)));
  if (!found) return undefined;
  const [lowest, high] = found;
  const low = Math.min(lowest, bottom ?? lowest);
  // A lone value stands in the middle of amounts that differ also when they are written short.
  const margin = high > low ? Math.max(0.08 * (high - low), 0.001 * Math.abs(high), 1e-6) : 0.5 * Math.abs(high) || 1;
  return [low - margin, high + margin];
}

/** Everything, as the chart opens. */
export function fullView(data: PanZoomData): PanZoomView {
  const [x0, x1] = fullX(data);
  const [y0, y1] = fitY(data, x0, x1) ?? [0, 1];
  return { x0, x1, y0, y1 };
}

const LEAST_INDICES = 3;
const LEAST_SHARE = 0.01;
const MOST_SHARE = 1.5;
/** Of the visible range, this much always lies over the series. */
const OVERLAP = 0.2;

/** The nearest range that is neither too narrow nor too wide and doesn't lose the series. */
export function clampX(data: PanZoomData, x0: number, x1: number): Range {
  const [f0, f1] = fullX(data);
  const full = f1 - f0;
  const least = Math.min(full, data.dots ? LEAST_SHARE * full : LEAST_INDICES);
  const span = Math.min(Math.max(x1 - x0, least), MOST_SHARE * full);
  const start = (x0 + x1 - span) / 2;
  const limited = Math.min(Math.max(start, f0 - (1 - OVERLAP) * span), f1 - OVERLAP * span);
  return [limited, limited + span];
}

/** A plain loop: `Math.min(...values)` overflows the stack somewhere above 100,000 values. */
function extent(values: readonly number[], counts?: (index: number) => boolean): Range | undefined {
  let low = Number.POSITIVE_INFINITY;
  let high = Number.NEGATIVE_INFINITY;
  for (let index = 0; index < values.length; index += 1) {
    const value = values[index] ?? 0;
    if (counts && !counts(index)) continue;
    if (value < low) low = value;
    if (value > high) high = value;
  }
  return low <= high ? [low, high] : undefined;
}

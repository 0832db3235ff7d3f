import { PRIORITY, registerProcessor } from 'echarts/core';
import { firstFrom } from '../../../shared/values/firstFrom';

/** Stretches of a line outside the view, each drawn with its lowest and highest point. */
const UNSEEN_STRETCHES = 200;

/**
 * Draws long lines with the points that can be told apart: per pixel of the view the lowest and the highest, and a few
 * of the rest, so that a line keeps its height and a gradient over it its colours. Without this every frame of a drag
 * would lay out and stroke the whole series.
 */
registerProcessor(PRIORITY.PROCESSOR.STATISTIC, {
  seriesType: 'line',
  overallReset(model, api) {
    const plots = new Map<unknown, { view: View; lines: Line[] }>();
    model.eachSeriesByType('line', (series) => {
      const data = series.getData();
      const [x, y] = [data.mapDimension('x'), data.mapDimension('y')];
      const axis = series.coordinateSystem?.getAxis?.('x');
      if (!axis || !x || !y) return;
      const [left = 0, right = 0] = axis.getExtent();
      const pixels = Math.abs(right - left) * api.getDevicePixelRatio();
      const plot = plots.get(axis) ?? { view: { ...boundsOf(axis.model.option), pixels }, lines: [] };
      plots.set(axis, plot);
      plot.lines.push({
        count: data.count(),
        xOf: (index) => Number(data.get(x, index)),
        yOf: (index) => Number(data.get(y, index)),
        keepOnly: (places) => void data.filterSelf([x], (place: number) => places.has(place)),
      });
    });
    for (const { view, lines } of plots.values()) thinTogether(lines, view);
  },
});

export type Line = {
  count: number;
  xOf: (index: number) => number;
  yOf: (index: number) => number;
  keepOnly: (places: ReadonlySet<number>) => void;
};
type View = { min: number; max: number; pixels: number };

/** Keeps the points of the same places on all lines of a plot: a tooltip tells what stands at one place. */
export function thinTogether(lines: readonly Line[], view: View): void {
  const isLong = ({ count }: Line) => count > 2 * view.pixels;
  if (!lines.some(isLong)) return;
  const places = new Set<number>();
  for (const line of lines) {
    const kept = isLong(line) ? telling(line, view) : undefined;
    for (let index = 0; index < line.count; index++) if (!kept || kept[index] === 1) places.add(line.xOf(index));
  }
  for (const line of lines) if (isLong(line)) line.keepOnly(places);
}

/** Marks the points without which a line would look different. */
function telling({ count, xOf, yOf }: Line, { min, max, pixels }: View): Uint8Array {
  const from = firstFrom(count, (index) => xOf(index) >= min);
  const to = firstFrom(count, (index) => xOf(index) > max);
  const kept = new Uint8Array(count);
  keepExtremes(kept, yOf, 0, from, UNSEEN_STRETCHES);
  keepExtremes(kept, yOf, from, to, Math.ceil(pixels));
  keepExtremes(kept, yOf, to, count, UNSEEN_STRETCHES);
  // Where the line enters and leaves the view.
  for (const index of [0, from - 1, from, to - 1, to, count - 1]) if (index >= 0 && index < count) kept[index] = 1;
  return kept;
}

/** The bounds set on an axis; without them it shows everything. */
function boundsOf(axis: { min?: unknown; max?: unknown }): { min: number; max: number } {
  const min = typeof axis.min === 'number' ? axis.min : Number.NEGATIVE_INFINITY;
  const max = typeof axis.max === 'number' ? axis.max : Number.POSITIVE_INFINITY;
  return { min, max };
}

/** Marks the lowest and the highest value of each stretch between two indices, and every gap. */
export function keepExtremes(
  kept: Uint8Array,
  valueAt: (index: number) => number,
  from: number,
  to: number,
  stretches: number,
): void {
  const length = Math.max(1, (to - from) / stretches);
  for (let start = from; start < to; start += length) {
    const end = Math.min(to, start + length);
    let [lowest, highest] = [-1, -1];
    let [low, high] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
    for (let index = Math.ceil(start); index < end; index++) {
      const value = valueAt(index);
      if (Number.isNaN(value)) kept[index] = 1;
      if (value < low) [low, lowest] = [value, index];
      if (value > high) [high, highest] = [value, index];
    }
    if (lowest >= 0) kept[lowest] = 1;
    if (highest >= 0) kept[highest] = 1;
  }
}

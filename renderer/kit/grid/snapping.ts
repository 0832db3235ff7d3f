import type { LayoutItem, ResizeHandleAxis } from 'react-grid-layout';

/** A side jumps to a line that is this near, in pixels. */
const SNAP_DISTANCE = 16;

/** The snap distance in columns or rows of so many pixels. */
export function snapUnits(step: number): number {
  return step > 0 ? Math.max(1, Math.round(SNAP_DISTANCE / step)) : 1;
}

/** The nearest candidate that is at most so many units away, the first among equals; else the value itself. */
export function nearest(value: number, candidates: readonly number[], units: number): number {
  let best = value;
  let distance = units + 1;
  for (const candidate of candidates) {
    const away = Math.abs(candidate - value);
    if (away <= units && away < distance) {
      best = candidate;
      distance = away;
    }
  }
  return best;
}

type Span = Pick<LayoutItem, 'x' | 'w'>;

export function overlapsAcross(a: Span, b: Span): boolean {
  return a.x < b.x + b.w && b.x < a.x + a.w;
}

export function others(layout: readonly LayoutItem[], id: string): LayoutItem[] {
  return layout.filter((item) => item.i !== id);
}

/** The columns at which the grid and the other boxes begin and end. */
export function edgesAcross(boxes: readonly LayoutItem[], cols: number): number[] {
  return [...new Set([0, cols, ...boxes.flatMap(({ x, w }) => [x, x + w])])];
}

/** The rows at which boxes beside the span begin and end. Those above and below it move along with it. */
export function edgesDown(boxes: readonly LayoutItem[], span: Span): number[] {
  const beside = boxes.filter((box) => !overlapsAcross(box, span));
  return [...new Set(beside.flatMap(({ y, h }) => [y, y + h]))];
}

/** Where a box moved to column x stands once its nearer side has jumped to a line; the left side wins a tie. */
export function snapPosition(
  item: LayoutItem,
  x: number,
  boxes: readonly LayoutItem[],
  cols: number,
  units: number,
): number {
  const lines = edgesAcross(boxes, cols);
  const left = nearest(x, lines, units);
  const right = nearest(x + item.w, lines, units) - item.w;
  // A side that stays where it is doesn't hold the box.
  const away = (snapped: number) => (snapped === x ? Number.POSITIVE_INFINITY : Math.abs(snapped - x));
  const snapped = away(right) < away(left) ? right : left;
  return Math.min(Math.max(0, cols - item.w), Math.max(0, snapped));
}

type SnapUnits = { across: number; down: number };

/** The size of a box whose dragged edge has jumped to a line, where the box may have that size. */
export function snapSize(
  item: LayoutItem,
  size: Pick<LayoutItem, 'w' | 'h'>,
  handle: ResizeHandleAxis,
  boxes: readonly LayoutItem[],
  cols: number,
  units: SnapUnits,
): Pick<LayoutItem, 'w' | 'h'> {
  let { w, h } = size;
  const fitsAcross = (width: number) => width >= (item.minW ?? 1) && width <= cols;
  const fitsDown = (height: number) => height >= (item.minH ?? 1) && height <= (item.maxH ?? Number.POSITIVE_INFINITY);

  const lines = edgesAcross(boxes, cols);
  if (handle.includes('e')) {
    const snapped = nearest(item.x + w, lines, units.across) - item.x;
    if (fitsAcross(snapped)) w = snapped;
  } else if (handle.includes('w')) {
    const right = item.x + item.w;
    const left = nearest(right - w, lines, units.across);
    if (left >= 0 && fitsAcross(right - left)) w = right - left;
  }
  if (handle.includes('s')) {
    const snapped = nearest(item.y + h, edgesDown(boxes, item), units.down) - item.y;
    if (fitsDown(snapped)) h = snapped;
  }
  return { w, h };
}

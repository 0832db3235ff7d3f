import type { LayoutItem } from 'react-grid-layout';
import { overlapsAcross } from './snapping';
import { isFixed } from './topBorder';

/** The runs of boxes whose rows overlap in a chain, from the top down. */
function bands(layout: readonly LayoutItem[]): LayoutItem[][] {
  const found: LayoutItem[][] = [];
  let bottom = 0;
  for (const item of [...layout].sort((a, b) => a.y - b.y || a.x - b.x)) {
    const current = found.at(-1);
    if (current && item.y < bottom) {
      current.push(item);
      bottom = Math.max(bottom, item.y + item.h);
    } else {
      found.push([item]);
      bottom = item.y + item.h;
    }
  }
  return found;
}

/**
 * Stacks the bands of a layout without a gap and lets every column of a band end on one line. Each box is at least as
 * high as it must be, and boxes of a fixed height keep it.
 */
export function alignBands(layout: readonly LayoutItem[]): LayoutItem[] {
  const aligned = new Map<string, LayoutItem>();
  let top = 0;
  for (const band of bands(layout)) {
    const placed: LayoutItem[] = [];
    // The band is in reading order: whatever came before in the same columns stands above.
    for (const item of band) {
      const above = placed.filter((other) => overlapsAcross(other, item));
      const y = Math.max(top, ...above.map((other) => other.y + other.h));
      placed.push({ ...item, y, h: Math.min(item.maxH ?? Number.POSITIVE_INFINITY, Math.max(item.minH ?? 1, item.h)) });
    }
    const end = Math.max(...placed.map((item) => item.y + item.h));
    placed.forEach((item, place) => {
      const isLowest = !placed.slice(place + 1).some((other) => overlapsAcross(other, item));
      const h = isLowest && !isFixed(item) ? Math.min(item.maxH ?? Number.POSITIVE_INFINITY, end - item.y) : item.h;
      aligned.set(item.i, { ...item, h });
    });
    top = end;
  }
  return layout.map((item) => aligned.get(item.i) ?? item);
}

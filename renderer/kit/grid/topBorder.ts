import type { LayoutItem } from 'react-grid-layout';
import { edgesDown, nearest, others, overlapsAcross } from './snapping';

/** Whether the box is held at the height of its content. */
export function isFixed(item: LayoutItem): boolean {
  return item.maxH !== undefined && item.maxH <= (item.minH ?? 1);
}

/** The boxes that the top edge of a box touches. */
export function boxesAbove(layout: readonly LayoutItem[], id: string): LayoutItem[] {
  const item = layout.find(({ i }) => i === id);
  if (!item) return [];
  return others(layout, id).filter((other) => other.y + other.h === item.y && overlapsAcross(other, item));
}

export function canMoveTopBorder(layout: readonly LayoutItem[], id: string): boolean {
  const item = layout.find(({ i }) => i === id);
  const above = boxesAbove(layout, id);
  return item !== undefined && !isFixed(item) && above.length > 0 && !above.some(isFixed);
}

/**
 * Raises the border between a box and those above it by so many rows, or lowers it with a negative number. It jumps to
 * lines of the boxes beside it and stops at the sizes that the boxes may have; `delta` is what is left of the way.
 */
export function moveTopBorder(
  layout: readonly LayoutItem[],
  id: string,
  delta: number,
  units = 0,
): { layout: LayoutItem[]; delta: number } {
  const item = layout.find(({ i }) => i === id);
  if (!item || !canMoveTopBorder(layout, id)) return { layout: layout.map((box) => ({ ...box })), delta: 0 };

  const above = boxesAbove(layout, id);
  const group = [item, ...above];
  const rest = layout.filter((box) => !group.includes(box));
  const x = Math.min(...group.map((box) => box.x));
  const span = { x, w: Math.max(...group.map((box) => box.x + box.w)) - x };
  const wanted = item.y - nearest(item.y - delta, edgesDown(rest, span), units);

  // A box in the same columns that ends higher stands in the way as soon as the border reaches it.
  const inTheWay = rest.filter((box) => box.y + box.h <= item.y && overlapsAcross(box, item));
  const most = Math.min(
    ...above.map((box) => box.h - (box.minH ?? 1)),
    ...inTheWay.map((box) => item.y - box.y - box.h),
    (item.maxH ?? Number.POSITIVE_INFINITY) - item.h,
  );
  const least = -Math.min(
    item.h - (item.minH ?? 1),
    ...above.map((box) => (box.maxH ?? Number.POSITIVE_INFINITY) - box.h),
  );
  const used = Math.min(most, Math.max(least, wanted));

  return {
    delta: used,
    layout: layout.map((box) => {
      if (box === item) return { ...box, y: box.y - used, h: box.h + used };
      return above.includes(box) ? { ...box, h: box.h - used } : { ...box };
    }),
  };
}

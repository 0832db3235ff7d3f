import type { LayoutItem } from 'react-grid-layout';
import { alignBands } from './alignBands';
import type { GridBox } from './gridBox';

/**
 * The boxes to store after the trader has changed something. A size or column that the grid only answers back, because
 * the content forced it, isn't the trader's choice and leaves the stored one in place.
 */
export function changedBoxes<Id extends string>(
  boxes: readonly GridBox<Id>[],
  before: readonly LayoutItem[],
  after: readonly LayoutItem[],
): GridBox<Id>[] {
  return boxes.map((box) => {
    const old = before.find(({ i }) => i === box.id);
    const now = after.find(({ i }) => i === box.id);
    if (!old || !now) return box;
    const kept = (field: 'x' | 'w' | 'h') => (now[field] === old[field] ? box[field] : now[field]);
    return { ...box, x: kept('x'), y: now.y, w: kept('w'), h: kept('h') };
  });
}

export function isSamePlace(a: readonly LayoutItem[], b: readonly LayoutItem[]): boolean {
  return a.every((item) => {
    const other = b.find(({ i }) => i === item.i);
    return other && item.x === other.x && item.y === other.y && item.w === other.w && item.h === other.h;
  });
}

/**
 * The boxes lined up in bands. Their stored heights say what stands beside what; the items say how high each must be.
 */
export function alignedBoxes<Id extends string>(
  boxes: readonly GridBox<Id>[],
  items: readonly LayoutItem[],
): GridBox<Id>[] {
  const heights = new Map<string, number>(boxes.map(({ id, h }) => [id, h]));
  const aligned = alignBands(items.map((item) => ({ ...item, h: heights.get(item.i) ?? item.h })));
  return boxes.map((box) => {
    const item = aligned.find(({ i }) => i === box.id);
    return item ? { ...box, y: item.y, h: item.h } : box;
  });
}

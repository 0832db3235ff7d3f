/*
 * Turns a drag on a top edge or top corner into a new layout. Each pointer move is worked out from
 * the layout at the start and not from the move before, so rounding can't add up. Rows go through
 * `moveTopBorder`, columns through `snapSize`, and the outcome is drawn straight onto the elements
 * while the layout reached is only kept aside. Release or cancel settles the boxes on whole rows
 * and columns, hands that layout over, and then leaves the elements to the kit.
 */
import type { LayoutItem } from 'react-grid-layout';
import { afterKitDrew, boxElement, drawBox, leaveToKit } from './drawnBoxes';
import { freeColumns } from './freeColumns';
import { GRID_COLUMNS, GRID_ROW } from './gridBox';
import { columnStep, placeOf } from './layoutItems';
import { columnsOf } from './resizeDrawing';
import { others, snapSize, snapUnits } from './snapping';
import { boxesAbove, moveTopBorder } from './topBorder';

export const TOP_HANDLES = ['nw', 'n', 'ne'] as const;
export type TopHandle = (typeof TOP_HANDLES)[number];

type Way = { x: number; y: number };
type Step = {
  layout: LayoutItem[];
  /** Pixels by which the border has risen. */
  raised: number;
  left: number;
  width: number;
};

/** What dragging a top handle so many pixels makes of the layout at the start. */
function topBorderStep(
  start: readonly LayoutItem[],
  item: LayoutItem,
  handle: TopHandle,
  way: Way,
  gridWidth: number,
): Step {
  const down = snapUnits(GRID_ROW);
  const wanted = Math.round(-way.y / GRID_ROW);
  const moved = moveTopBorder(start, item.i, wanted, down);
  // An unhindered border follows the pointer to the pixel; a snapped or stopped one stands on its
  // row. If 20 rows are wanted and 5 are possible, it is drawn 5 rows up, wherever the pointer is.
  const raised = moved.delta === wanted ? -way.y : moved.delta * GRID_ROW;
  const first = placeOf(item, gridWidth);
  if (handle === 'n') return { layout: moved.layout, raised, left: first.left, width: first.width };

  const isLeft = handle === 'nw';
  const pixels = first.width + (isLeft ? -way.x : way.x);
  const columns = columnsOf(pixels, gridWidth);
  const units = { across: snapUnits(columnStep(gridWidth)), down };
  const snapped = snapSize(
    item,
    { w: columns, h: item.h },
    isLeft ? 'w' : 'e',
    others(start, item.i),
    GRID_COLUMNS,
    units,
  );
  // The room comes from the moved layout, because a box that has risen can have other neighbours
  // than at the start. The smallest width has the last word: with `minW` 6 and room for 10, a
  // snapped 12 becomes 10 and a 3 becomes 6.
  const w = Math.max(item.minW ?? 1, Math.min(roomFor(moved.layout, item, isLeft), snapped.w));
  // The right edge stays put for the left corner: x 10 and w 8 widened to 12 gives x 6.
  const x = isLeft ? item.x + item.w - w : item.x;
  const place = placeOf({ ...item, x, w }, gridWidth);
  const width = w === columns ? pixels : place.width;
  return {
    layout: moved.layout.map((box) => (box.i === item.i ? { ...box, x, w } : box)),
    raised,
    left: isLeft ? first.left + first.width - width : first.left,
    width,
  };
}

/** Columns that a box can take up to its neighbour on that side. */
function roomFor(layout: readonly LayoutItem[], item: LayoutItem, isLeft: boolean): number {
  const placed = layout.find(({ i }) => i === item.i) ?? item;
  const { from, to } = freeColumns({ ...placed, x: item.x, w: item.w }, others(layout, item.i));
  return isLeft ? item.x + item.w - from : to - item.x;
}

type TopBorderDrag = {
  grid: HTMLElement;
  layout: readonly LayoutItem[];
  id: string;
  handle: TopHandle;
  gridWidth: number;
  onEnd: (layout: readonly LayoutItem[]) => void;
};

/** Follows the pointer that went down on a top handle until it is released, and hands over the layout reached. */
export function followTopBorder(event: PointerEvent, element: HTMLElement, drag: TopBorderDrag): void {
  const { grid, layout: start, id, handle, gridWidth } = drag;
  const item = start.find(({ i }) => i === id);
  const box = boxElement(grid, id);
  if (!item || !box) return;
  const above = boxesAbove(start, id).map((other) => ({ element: boxElement(grid, other.i), other }));
  const from = pointIn(grid, event);
  // A press without any move hands back the start layout itself.
  let reached = start;

  const follow = (next: PointerEvent): void => {
    const to = pointIn(grid, next);
    const step = topBorderStep(start, item, handle, { x: to.x - from.x, y: to.y - from.y }, gridWidth);
    const { raised, left, width } = step;
    const first = placeOf(item, gridWidth);
    drawBox(box, { left, width, top: first.top - raised, height: first.height + raised });
    for (const { element: upper, other } of above) {
      const place = placeOf(other, gridWidth);
      drawBox(upper, { ...place, height: place.height - raised });
    }
    reached = step.layout;
  };
  const end = (): void => {
    element.removeEventListener('pointermove', follow);
    element.removeEventListener('pointerup', end);
    element.removeEventListener('pointercancel', end);
    // Only these boxes were drawn by hand, and they may stand between rows or columns, so they are
    // put on their grid places first.
    const drawn = [item.i, ...above.map(({ other }) => other.i)];
    for (const placed of reached.filter(({ i }) => drawn.includes(i))) {
      drawBox(boxElement(grid, placed.i), placeOf(placed, gridWidth));
    }
    drag.onEnd(reached);
    // The hand-drawn places are kept past `onEnd`, since dropping them at once could show the old
    // ones for a moment.
    afterKitDrew(() => {
      for (const i of drawn) leaveToKit(boxElement(grid, i));
    });
  };
  // With the pointer captured, its moves and release reach this element even when it is dragged
  // far off the handle.
  element.setPointerCapture(event.pointerId);
  element.addEventListener('pointermove', follow);
  element.addEventListener('pointerup', end);
  element.addEventListener('pointercancel', end);
}

/** The pointer on the grid, so that scrolling under it counts as a way too. */
export function pointIn(grid: HTMLElement, { clientX, clientY }: MouseEvent): Way {
  // Read afresh for each event: with the pointer still at 300 and the grid's top scrolled from 50
  // to -50, y goes from 250 to 350.
  const { left, top } = grid.getBoundingClientRect();
  return { x: clientX - left, y: clientY - top };
}

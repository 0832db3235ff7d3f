import type { LayoutItem, ResizeHandleAxis } from 'react-grid-layout';
import { GRID_GAP, GRID_ROW } from './gridBox';
import { columnStep, placeOf } from './layoutItems';

type Point = { x: number; y: number };

/**
 * Where a box is drawn while its edge is dragged: under the pointer, or at its own size once a line or a limit has
 * changed that. `dragged` is the pointer's way since the start.
 */
export function resizedPlace(
  item: LayoutItem,
  start: LayoutItem,
  handle: ResizeHandleAxis,
  dragged: Point,
  gridWidth: number,
) {
  const place = placeOf(item, gridWidth);
  const first = placeOf(start, gridWidth);
  const isAcross = handle.includes('e') || handle.includes('w');
  if (isAcross) {
    const isLeft = handle.includes('w');
    const width = first.width + (isLeft ? -dragged.x : dragged.x);
    if (columnsOf(width, gridWidth) === item.w) {
      place.width = width;
      if (isLeft) place.left = first.left + first.width - width;
    }
  }
  if (handle.includes('s')) {
    const height = first.height + dragged.y;
    if (Math.round(height / GRID_ROW) === item.h) place.height = height;
  }
  return place;
}

/** The columns that a box of so many pixels comes nearest to. */
export function columnsOf(pixels: number, gridWidth: number): number {
  return Math.round((pixels + GRID_GAP) / columnStep(gridWidth));
}

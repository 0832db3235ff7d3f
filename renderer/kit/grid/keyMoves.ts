import type { LayoutItem } from 'react-grid-layout';
import { movedTo, resizedTo } from './gestures';
import { GRID_COLUMNS } from './gridBox';
import { edgesAcross, edgesDown, others } from './snapping';

export const ARROWS = ['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown'] as const;
export type Arrow = (typeof ARROWS)[number];

/** Rows that one press adds to a box or takes from it. */
const ROWS_A_PRESS = 4;

/**
 * The layout after an arrow key on a box: left and right until a side meets the next line, up and down to the next place
 * at which it really lands elsewhere. Null at the end of the way.
 */
export function movedByKey(layout: readonly LayoutItem[], id: string, arrow: Arrow): LayoutItem[] | null {
  const item = layout.find(({ i }) => i === id);
  if (!item) return null;
  const rest = others(layout, id);

  if (arrow === 'ArrowLeft' || arrow === 'ArrowRight') {
    const columns = edgesAcross(rest, GRID_COLUMNS)
      .flatMap((line) => [line, line - item.w])
      .filter((x) => x >= 0 && x + item.w <= GRID_COLUMNS);
    const x = nextOf(columns, item.x, arrow === 'ArrowRight');
    return x === null ? null : movedTo(layout, id, x, item.y);
  }

  const isDown = arrow === 'ArrowDown';
  let y = item.y;
  const lines = rest.flatMap((other) => [other.y, other.y + other.h]);
  for (;;) {
    const next = nextOf(lines, y, isDown);
    if (next === null) return null;
    y = next;
    const moved = movedTo(layout, id, item.x, y);
    const landed = moved.find(({ i }) => i === id);
    if (landed && (isDown ? landed.y > item.y : landed.y < item.y)) return moved;
  }
}

/** The layout after an arrow key has moved the right side of a box by a column, or its lower one by some rows. */
export function resizedByKey(layout: readonly LayoutItem[], id: string, arrow: Arrow): LayoutItem[] | null {
  const item = layout.find(({ i }) => i === id);
  if (!item) return null;
  let { w, h } = item;
  if (arrow === 'ArrowLeft' || arrow === 'ArrowRight') {
    w = clamp(w + (arrow === 'ArrowRight' ? 1 : -1), item.minW, GRID_COLUMNS - item.x);
  } else {
    const isDown = arrow === 'ArrowDown';
    const bottom = item.y + h;
    const wanted = bottom + (isDown ? ROWS_A_PRESS : -ROWS_A_PRESS);
    // A line of a neighbour on the way is a place to stop.
    const line = nextOf(edgesDown(others(layout, id), item), bottom, isDown);
    const isOnTheWay = line !== null && Math.abs(line - bottom) < ROWS_A_PRESS;
    h = clamp((isOnTheWay ? line : wanted) - item.y, item.minH, item.maxH);
  }
  return w === item.w && h === item.h ? null : resizedTo(layout, id, item.x, w, h);
}

function nextOf(values: readonly number[], from: number, isUpward: boolean): number | null {
  const ahead = values.filter((value) => (isUpward ? value > from : value < from));
  if (ahead.length === 0) return null;
  return isUpward ? Math.min(...ahead) : Math.max(...ahead);
}

function clamp(value: number, least = 1, most = Number.POSITIVE_INFINITY): number {
  return Math.min(most, Math.max(least, value));
}

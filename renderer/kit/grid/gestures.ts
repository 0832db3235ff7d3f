import type { Compactor, LayoutItem } from 'react-grid-layout';
import {
  cloneLayout,
  getLayoutItem,
  type LayoutConstraint,
  moveElement,
  verticalCompactor,
} from 'react-grid-layout/core';
import { GRID_COLUMNS, GRID_ROW } from './gridBox';
import { others, snapPosition, snapSize, snapUnits } from './snapping';

type Kind = 'move' | 'resize';

/**
 * Works out each step of a move or a resize from the layout at its start, so that a box taken back leaves everything as
 * it was; the kit itself would build each step on the last one.
 */
export function createGestures() {
  let running: { start: LayoutItem[]; id: string; kind: Kind; now: readonly LayoutItem[]; steps: boolean } | null =
    null;

  const compactor: Compactor = {
    ...verticalCompactor,
    compact(layout, cols) {
      const item = running && getLayoutItem(layout, running.id);
      if (!running || !item) return verticalCompactor.compact(layout, cols);
      // An edge let go while it moves: the kit would end with the last layout that it has drawn.
      if (running.kind === 'resize' && !running.steps) return running.now;
      running.steps = false;
      running.now =
        running.kind === 'move'
          ? movedTo(running.start, item.i, item.x, item.y)
          : resizedTo(running.start, item.i, item.x, item.w, item.h);
      return running.now;
    },
  };

  return {
    compactor,
    begin(kind: Kind, layout: readonly LayoutItem[], id: string): void {
      const start = cloneLayout(layout);
      running = { start, id, kind, now: start, steps: false };
    },
    /** Tells of each step of a resize before the kit works it out. */
    step(): void {
      if (running) running.steps = true;
    },
    end(): void {
      running = null;
    },
    /** Lets sides jump to the lines of the layout on the screen. The kit's own view of it can be old. */
    snapToNeighbours(shown: () => readonly LayoutItem[], across: number): LayoutConstraint {
      const units = { across, down: snapUnits(GRID_ROW) };
      const neighbours = (id: string) => others(running?.now ?? shown(), id);
      return {
        name: 'snapToNeighbours',
        constrainPosition(item, x, y) {
          const own = (running && getLayoutItem(running.start, item.i)) ?? item;
          // A box moved straight down stays in its column, even beside a line.
          if (x === own.x) return { x, y };
          return { x: snapPosition(item, x, neighbours(item.i), GRID_COLUMNS, across), y };
        },
        constrainSize(item, w, h, handle) {
          return snapSize(item, { w, h }, handle, neighbours(item.i), GRID_COLUMNS, units);
        },
      };
    },
  };
}

/** The layout once a box has been moved there: what is in its way makes room, and every gap closes. */
export function movedTo(layout: readonly LayoutItem[], id: string, x: number, y: number): LayoutItem[] {
  const copy = cloneLayout(layout);
  const item = getLayoutItem(copy, id);
  if (!item) return copy;
  return compacted(moveElement(copy, item, x, y, true, false, 'vertical', GRID_COLUMNS));
}

/** The layout once a box has another size: what it covers moves down. */
export function resizedTo(layout: readonly LayoutItem[], id: string, x: number, w: number, h: number): LayoutItem[] {
  const copy = cloneLayout(layout);
  const item = getLayoutItem(copy, id);
  if (!item) return copy;
  const { y } = item;
  // Others make room only for a box that moves: this one comes up from the row below.
  Object.assign(item, { x, w, h, y: y + 1 });
  return compacted(moveElement(copy, item, x, y, false, false, 'vertical', GRID_COLUMNS));
}

function compacted(layout: readonly LayoutItem[]): LayoutItem[] {
  return [...verticalCompactor.compact(layout, GRID_COLUMNS)];
}

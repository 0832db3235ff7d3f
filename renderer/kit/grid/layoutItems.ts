import type { LayoutItem } from 'react-grid-layout';
import { calcGridItemPosition, verticalCompactor } from 'react-grid-layout/core';
import { freeColumns } from './freeColumns';
import { GRID_COLUMNS, GRID_GAP, GRID_ROW, type GridBox, rows } from './gridBox';
import type { GridPane } from './gridPane';
import { isFixed } from './topBorder';

/** What the content of a box needs, in pixels; `width` is 0 without a table. */
export type BoxNeed = {
  height: number;
  width: number;
  /** The width of the box when it was measured: in a wider one the same content is lower. */
  measuredAt: number;
};
export type BoxNeeds = ReadonlyMap<string, BoxNeed>;

export const GRID = {
  cols: GRID_COLUMNS,
  rowHeight: GRID_ROW,
  margin: [GRID_GAP, 0],
  containerPadding: [0, 0],
} as const;

/** Pixels from one column to the next on a grid of this width. */
export function columnStep(gridWidth: number): number {
  return (gridWidth + GRID_GAP) / GRID_COLUMNS;
}

/** The box in whole pixels, as it is drawn. */
export function placeOf({ x, y, w, h }: Pick<LayoutItem, 'x' | 'y' | 'w' | 'h'>, gridWidth: number) {
  return calcGridItemPosition({ ...GRID, containerWidth: gridWidth, maxRows: Number.POSITIVE_INFINITY }, x, y, w, h);
}

/** The stored boxes with the sizes that their content allows. They may overlap. */
export function layoutItems(
  boxes: readonly GridBox[],
  panes: Readonly<Record<string, GridPane>>,
  needs: BoxNeeds,
  gridWidth: number,
): LayoutItem[] {
  return boxes.flatMap((box) => {
    const pane = panes[box.id];
    if (!pane) return [];
    const need = needs.get(box.id);
    const needsHeight = pane.height !== undefined && need !== undefined && need.height > 0;
    const minH = Math.max(pane.minSize.h, needsHeight ? rows(need.height) : 0);
    const columns = need?.width ? Math.ceil((need.width + GRID_GAP) / columnStep(gridWidth)) : 0;
    // A table grows into free columns; pushing a neighbour down would tear a hole, so there it scrolls inside its box.
    const neighbours = boxes.filter((other) => other !== box && panes[other.id]);
    const { from, to } = freeColumns(box, neighbours);
    const minW = Math.min(to - from, Math.max(pane.minSize.w, columns));
    const isExact = needsHeight && pane.height === 'exact';
    const w = Math.max(box.w, minW);
    const item: LayoutItem = {
      i: box.id,
      x: Math.min(box.x, to - w),
      y: box.y,
      w,
      h: isExact ? minH : Math.max(box.h, minH),
      minW,
      minH,
      ...(isExact && { maxH: minH }),
    };
    return [{ ...item, resizeHandles: isFixed(item) ? ['e', 'w'] : ['s', 'e', 'w', 'se', 'sw'] }];
  });
}

/** The items as the screen shows them: gaps closed and overlaps pushed apart. */
export function pushedApart(items: readonly LayoutItem[]): LayoutItem[] {
  return [...verticalCompactor.compact(items, GRID_COLUMNS)];
}

/** Whether every box has been measured at the width that it has now. */
export function areMeasured(
  items: readonly LayoutItem[],
  panes: Readonly<Record<string, GridPane>>,
  needs: BoxNeeds,
  gridWidth: number,
): boolean {
  return items.every((item) => {
    const pane = panes[item.i];
    if (!pane || pane.fullSize) return true;
    const need = needs.get(item.i);
    if (!need) return pane.height === undefined;
    return need.measuredAt === placeOf(item, gridWidth).width && (pane.height === undefined || need.height > 0);
  });
}

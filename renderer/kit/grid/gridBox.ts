import { isRecord } from '../../../shared/values/checks';

/** Columns of every page whose boxes the trader can arrange. */
export const GRID_COLUMNS = 48;
/** Pixels of one row. Boxes touch from row to row; each keeps its lowest `GRID_GAP` pixels empty instead. */
export const GRID_ROW = 4;
/** Pixels between two boxes. */
export const GRID_GAP = 12;

/** One box of a stored layout, in columns and rows. A hidden one keeps its place. */
export type GridBox<Id extends string = string> = {
  id: Id;
  x: number;
  y: number;
  w: number;
  h: number;
  hidden: boolean;
};

export type BoxSize = Pick<GridBox, 'w' | 'h'>;

/** The boxes at the places that a page gives them, in the order in which it names them. */
export function gridBoxes<Id extends string>(
  places: Readonly<Record<Id, Pick<GridBox, 'x' | 'y' | 'w' | 'h'>>>,
): GridBox<Id>[] {
  const boxes: GridBox<Id>[] = [];
  for (const id in places) boxes.push({ id, ...places[id], hidden: false });
  return boxes;
}

/** Rows of a box whose content is so many pixels high. */
export function rows(pixels: number): number {
  return Math.ceil((pixels + GRID_GAP) / GRID_ROW);
}

/** One stored box made sound: what is missing or no number comes from the default, and it fits into the columns. */
export function savedBox<Id extends string>(stored: unknown, box: GridBox<Id>, min: BoxSize): GridBox<Id> {
  const entry = isRecord(stored) ? stored : {};
  const w = Math.min(GRID_COLUMNS, Math.max(min.w, whole(entry.w) ?? box.w));
  return {
    id: box.id,
    x: Math.min(GRID_COLUMNS - w, Math.max(0, whole(entry.x) ?? box.x)),
    y: Math.max(0, whole(entry.y) ?? box.y),
    w,
    h: Math.max(min.h, whole(entry.h) ?? box.h),
    hidden: entry.hidden === true,
  };
}

/** The stored entry of each id: the first that names it. */
export function entriesById(stored: unknown): Map<unknown, unknown> {
  const entries = new Map<unknown, unknown>();
  for (const entry of Array.isArray(stored) ? stored : []) {
    if (isRecord(entry) && !entries.has(entry.id)) entries.set(entry.id, entry);
  }
  return entries;
}

function whole(value: unknown): number | null {
  return typeof value === 'number' && Number.isFinite(value) ? Math.round(value) : null;
}

import { GRID_COLUMNS, type GridBox } from './gridBox';

type Place = Pick<GridBox, 'x' | 'y' | 'w' | 'h'>;

/** Where a box could begin and end without touching a neighbour in its rows. */
export function freeColumns({ x, y, w, h }: Place, neighbours: readonly Place[]): { from: number; to: number } {
  const beside = neighbours.filter((other) => other.y < y + h && y < other.y + other.h);
  return {
    from: Math.max(0, ...beside.map((other) => other.x + other.w).filter((end) => end <= x)),
    to: Math.min(GRID_COLUMNS, ...beside.map((other) => other.x).filter((start) => start >= x + w)),
  };
}

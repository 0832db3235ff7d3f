import { expect, it } from 'vitest';
import { nearestTowards } from './nearestTowards';

const at = (column: number, row: number) => ({
  left: column * 20,
  right: column * 20 + 20,
  top: row * 20,
  bottom: row * 20 + 20,
});
//   0 1 . 2
//   . 3 4 .
const places = [at(0, 0), at(1, 0), at(3, 0), at(1, 1), at(2, 1)];

it.each([
  { from: 0, key: 'ArrowRight', to: 1 },
  { from: 1, key: 'ArrowRight', to: 2 }, // over the gap in its row, not down to 4
  { from: 1, key: 'ArrowDown', to: 3 },
  { from: 4, key: 'ArrowUp', to: 1 }, // nothing straight above: the nearest in the row above
  { from: 3, key: 'ArrowLeft', to: 0 },
  { from: 0, key: 'ArrowLeft', to: -1 },
  { from: 0, key: 'Enter', to: -1 },
])('$key from $from leads to $to', ({ from, key, to }) => {
  expect(nearestTowards(key, places[from] ?? at(0, 0), places)).toBe(to);
});

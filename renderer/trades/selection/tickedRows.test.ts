/*
 * Checks ticking by row, by range and all at once, on plain sets and ids. Id 55 is never among the
 * rows and stands for a ticked row out of view.
 */
import { expect, it } from 'vitest';
import { toggleAll, toggleRow, visibleChecked } from './tickedRows';

// Row order on the screen; ids are of no help for ranges.
const rows = [10, 3, 7, 1, 9];

it.each([
  { name: 'ticks a single row', ticked: [], id: 3, anchor: null, shift: false, expected: [3] },
  { name: 'ticks down to the row', ticked: [10], id: 7, anchor: 10, shift: true, expected: [10, 3, 7] },
  { name: 'ticks up to the row', ticked: [9], id: 7, anchor: 9, shift: true, expected: [7, 1, 9] },
  { name: 'unticks a range from a ticked row', ticked: [10, 3, 7, 1], id: 3, anchor: 1, shift: true, expected: [10] },
  { name: 'has no range without an anchor', ticked: [], id: 7, anchor: null, shift: true, expected: [7] },
  {
    name: 'has no range from a row that left the list',
    ticked: [55],
    id: 7,
    anchor: 55,
    shift: true,
    expected: [55, 7],
  },
])('$name', ({ ticked, id, anchor, shift, expected }) => {
  // In the unticking case, anchor 1 is at place 3 and row 3 at place 1; row 3 was ticked, so
  // places 1 to 3 go off and 10 stays.
  expect(toggleRow(new Set(ticked), id, rows, anchor, shift)).toEqual(new Set(expected));
});

it('ticks all rows in view, then none, and leaves the others alone', () => {
  const all = toggleAll(new Set([55, 3]), rows);
  expect(all).toEqual(new Set([55, ...rows]));
  expect(toggleAll(all, rows)).toEqual(new Set([55]));
  // With no rows there is nothing to turn, so 55 stays.
  expect(toggleAll(new Set([55]), [])).toEqual(new Set([55]));
  // Spread into an array because comparing sets would ignore the order.
  expect([...visibleChecked(new Set([1, 55, 10]), rows)]).toEqual([10, 1]);
});

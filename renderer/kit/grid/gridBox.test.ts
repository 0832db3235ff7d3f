/*
 * Checks that damaged stored boxes are repaired field by field from a default, and that duplicate
 * entries resolve to the first.
 */
import { expect, it } from 'vitest';
import { entriesById, type GridBox, savedBox } from './gridBox';

const base: GridBox = { id: 'daily', x: 12, y: 357, w: 12, h: 83, hidden: false };

// Width is settled before x, as it sets the furthest column: a width of 3 becomes 10, so x 40 is
// cut to 48 - 10 = 38. Only a real `true` hides a box.
it.each([
  { name: 'nothing stored', stored: undefined, expected: {} },
  { name: 'texts in place of numbers', stored: { x: '3', hidden: 'true' }, expected: {} },
  { name: 'fractions', stored: { x: 12.5, h: 90.4 }, expected: { x: 13, h: 90 } },
  { name: 'too narrow, and then too far right', stored: { x: 40, w: 3 }, expected: { x: 38, w: 10 } },
  { name: 'too wide', stored: { w: 60 }, expected: { x: 0, w: 48 } },
  { name: 'above the top, too low', stored: { y: -4, h: 10, hidden: true }, expected: { y: 0, h: 43, hidden: true } },
])('repairs a stored box: $name', ({ stored, expected }) => {
  expect(savedBox(stored, base, { w: 10, h: 43 })).toEqual({ ...base, ...expected });
});

it('takes the first entry of an id', () => {
  const entries = entriesById([null, 7, { id: 'daily', x: 1 }, { id: 'daily', x: 2 }]);
  expect([...entries]).toEqual([['daily', { id: 'daily', x: 1 }]]);
  expect(entriesById('no list').size).toBe(0);
});

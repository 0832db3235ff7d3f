/*
 * Checks how near lines attract the sides of a moved box and the dragged edge of a resized one,
 * with distances given directly in columns and rows.
 */
import type { LayoutItem } from 'react-grid-layout';
import { describe, expect, it } from 'vitest';
import { snapPosition, snapSize } from './snapping';

const box = (x: number, y: number, w: number, h: number): LayoutItem => ({ i: `${x} ${y}`, x, y, w, h });

describe('snapPosition', () => {
  // The moved box is 10 columns wide, so x 21 puts its right side at 31, one short of the line at
  // 32. In the last case the left side already sits on 12 and doesn't count, so the right side
  // goes from 22 to 23.
  it.each([
    { name: 'the left side to a near line', other: box(12, 0, 20, 9), x: 13, expected: 12 },
    { name: 'the right side to a near line', other: box(12, 0, 20, 9), x: 21, expected: 22 },
    { name: 'nothing near', other: box(12, 0, 20, 9), x: 17, expected: 17 },
    { name: 'the left side when both are as near', other: box(12, 0, 12, 9), x: 13, expected: 12 },
    { name: 'a side on a line doesn’t hold the box', other: box(12, 0, 11, 9), x: 12, expected: 13 },
  ])('$name', ({ other, x, expected }) => expect(snapPosition(box(0, 0, 10, 9), x, [other], 48, 1)).toBe(expected));
});

describe('snapSize', () => {
  const units = { across: 1, down: 4 };
  const beside = box(12, 0, 12, 53);
  const below = box(0, 60, 6, 10);

  // Row 53 attracts a lower edge at 50 but not at 48, which is 5 rows away with a reach of 4. An
  // edge at 61 ignores row 60, since that box shares columns with the resized one.
  it.each([
    { name: 'the right edge', item: {}, size: { w: 11, h: 50 }, handle: 'e', expected: { w: 12, h: 50 } },
    {
      name: 'not to a size that is too small',
      item: { minW: 14 },
      size: { w: 11, h: 50 },
      handle: 'e',
      expected: { w: 11, h: 50 },
    },
    {
      name: 'the lower edge to a box beside',
      item: {},
      size: { w: 10, h: 50 },
      handle: 's',
      expected: { w: 10, h: 53 },
    },
    { name: 'not from too far', item: {}, size: { w: 10, h: 48 }, handle: 's', expected: { w: 10, h: 48 } },
    {
      name: 'not to a box in its own columns',
      item: {},
      size: { w: 10, h: 61 },
      handle: 's',
      expected: { w: 10, h: 61 },
    },
  ] as const)('$name', ({ item, size, handle, expected }) => {
    expect(snapSize({ ...box(0, 0, 10, 40), ...item }, size, handle, [beside, below], 48, units)).toEqual(expected);
  });
});

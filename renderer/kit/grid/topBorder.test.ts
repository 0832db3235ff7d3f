/*
 * Checks how far the border between stacked boxes moves and when it can be moved at all. The
 * layouts are plain items counted in rows, and each result is compared as its top row and height,
 * so columns and widths go unchecked.
 */
import type { LayoutItem } from 'react-grid-layout';
import { expect, it } from 'vitest';
import { canMoveTopBorder, moveTopBorder } from './topBorder';

const upper = { i: 'upper', x: 0, y: 0, w: 24, h: 50 };
/**
 * The smallest height of 30 leaves 40 - 30 = 10 rows by which the border can go down.
 */
const lower = { i: 'lower', x: 0, y: 50, w: 24, h: 40, minH: 30 };
const beside = { i: 'beside', x: 24, y: 0, w: 24, h: 60 };
const places = (layout: readonly LayoutItem[]) => layout.map(({ i, y, h }) => `${i} ${y}+${h}`);

it.each([
  { name: 'raised', delta: 3, expected: ['upper 0+47', 'lower 47+43', 'beside 0+60'] },
  { name: 'lowered to the line of a box beside', delta: -9, expected: ['upper 0+60', 'lower 60+30', 'beside 0+60'] },
  { name: 'held at the smallest height', delta: -20, expected: ['upper 0+60', 'lower 60+30', 'beside 0+60'] },
])('moves the border between two boxes: $name', ({ delta, expected }) => {
  // With a snapping range of 4, a way of -9 aims at row 59 and lands on 60, where `beside` ends. A
  // way of -20 aims at row 70, too far to snap, and is cut to the 10 rows.
  expect(places(moveTopBorder([upper, lower, beside], 'lower', delta, 4).layout)).toEqual(expected);
});

it('stops at a shorter box above', () => {
  const wide = { i: 'wide', x: 0, y: 50, w: 48, h: 40 };
  const shorter = { i: 'shorter', x: 24, y: 0, w: 24, h: 45 };
  // `shorter` ends at row 45 and doesn't touch `wide` at 50, so only 5 of the 20 rows are free.
  const { layout, delta } = moveTopBorder([upper, shorter, wide], 'wide', 20);
  expect(delta).toBe(5);
  expect(places(layout)).toEqual(['upper 0+45', 'shorter 0+45', 'wide 45+45']);
});

it.each([
  { name: 'two free boxes', layout: [upper, lower], expected: true },
  { name: 'a fixed one above', layout: [{ ...upper, minH: 50, maxH: 50 }, lower], expected: false },
  { name: 'a fixed one below', layout: [upper, { ...lower, minH: 40, maxH: 40 }], expected: false },
  { name: 'nothing above', layout: [lower], expected: false },
])('offers the border of $name: $expected', ({ layout, expected }) => {
  expect(canMoveTopBorder(layout, 'lower')).toBe(expected);
});

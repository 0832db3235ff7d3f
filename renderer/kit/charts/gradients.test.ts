/*
 * Checks where a gradient changes colour, including ranges that don't cross zero or have no
 * height.
 */
import { expect, it } from 'vitest';
import { zeroSplitStops } from './gradients';

it.each([
  { name: 'two thirds down', top: 10, bottom: -5, offset: 10 / 15 },
  { name: 'wholly above zero', top: 10, bottom: 4, offset: 1 },
  { name: 'wholly below zero', top: -4, bottom: -10, offset: 0 },
  { name: 'flat above zero', top: 3, bottom: 3, offset: 1 },
  { name: 'flat at zero', top: 0, bottom: 0, offset: 0 },
])('the colours change at zero: $name', ({ top, bottom, offset }) => {
  // Two stops share one offset, so the change is sharp: from 10 to -5 it lies at 10 / 15 of the
  // height.
  expect(zeroSplitStops(top, bottom, 'green', 'red')).toEqual([
    { offset: 0, color: 'green' },
    { offset, color: 'green' },
    { offset, color: 'red' },
    { offset: 1, color: 'red' },
  ]);
});

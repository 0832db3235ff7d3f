/*
 * Checks where windows are placed: in the middle of a display, and after growing to a minimum size
 * of 1024 by 640. The growing cases write rectangles as lists of x, y, width and height, which a
 * helper turns into objects just before the call.
 */
import { expect, it } from 'vitest';
import { grownTo, inMiddle } from './windowPlaces';

it.each([
  {
    name: 'of its own size where there is room',
    area: { x: -1920, y: 40, width: 1920, height: 1040 },
    // (1920 - 1400) / 2 = 260, (1040 - 900) / 2 = 70
    expected: { position: { x: -1660, y: 110 }, size: { width: 1400, height: 900 } },
  },
  {
    name: 'no larger than the display',
    area: { x: 0, y: 25, width: 1280, height: 695 },
    expected: { position: { x: 0, y: 25 }, size: { width: 1280, height: 695 } },
  },
])('puts a window in the middle, $name', ({ area, expected }) => {
  expect(inMiddle(area, { width: 1400, height: 900 })).toEqual(expected);
});

/**
 * Its right edge is at 1536 and its lower one at 40 + 824 = 864.
 */
const LAPTOP = [0, 40, 1536, 824];
/**
 * Lower than the minimum height of 640, so a grown window can't fit and has to start at the upper
 * edge, y = 0.
 */
const SMALL = [1536, 0, 1000, 560];

// The left half reaches from -8 to 776; growing to 1024 ends at 1016, still within 1536, so it
// stays where it starts. In the small display, 2028 + 516 - 1024 = 1520 would lie left of its
// edge, so x becomes 1536.
it.each([
  { name: 'the left half', area: LAPTOP, window: [-8, 40, 784, 832], expected: [-8, 40, 1024, 832] },
  // It ends where it ended: 760 + 784 - 1024 = 520
  { name: 'the right half', area: LAPTOP, window: [760, 40, 784, 832], expected: [520, 40, 1024, 832] },
  // 452 + 420 - 640 = 232
  { name: 'the lower right quarter', area: LAPTOP, window: [760, 452, 784, 420], expected: [520, 232, 1024, 640] },
  {
    name: 'a quarter of a display below the minimum',
    area: SMALL,
    window: [2028, 280, 516, 288],
    expected: [1536, 0, 1024, 640],
  },
  // 1436 + 900 - 1024 = 1312
  {
    name: 'a place beyond the right edge',
    area: LAPTOP,
    window: [1436, 100, 900, 700],
    expected: [1312, 100, 1024, 700],
  },
  {
    name: 'a place beyond the left edge',
    area: LAPTOP,
    window: [-500, 100, 900, 700],
    expected: [-500, 100, 1024, 700],
  },
  { name: 'a place with room', area: LAPTOP, window: [100, 100, 900, 600], expected: [100, 100, 1024, 640] },
  {
    name: 'a large window beyond an edge',
    area: LAPTOP,
    window: [900, 500, 1200, 700],
    expected: [900, 500, 1200, 700],
  },
])('grows from $name to its minimum size', ({ area, window, expected }) => {
  const grown = grownTo({ width: 1024, height: 640 }, rectangle(window), rectangle(area));
  expect(grown).toEqual(rectangle(expected));
});

function rectangle([x = 0, y = 0, width = 0, height = 0]: number[]) {
  return { x, y, width, height };
}

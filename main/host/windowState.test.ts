/*
 * Checks that a window placement survives being written and read back, that damaged files read as
 * null, and which placements count as usable on given work areas. The file tests work in a
 * temporary folder that is made anew for each test. The placement cases pass plain rectangles, so
 * they depend on no real display.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { WindowPlacement } from '../platform/host';
import { onScreen, readState, saveState } from './windowState';

let data = '';
beforeEach(() => {
  data = mkdtempSync(join(tmpdir(), 'kestrune-state-'));
});
afterEach(() => rmSync(data, { recursive: true, force: true }));

const PLACEMENT: WindowPlacement = {
  position: { x: -1500, y: 40 },
  size: { width: 1200, height: 800 },
  maximized: true,
  fullScreen: false,
};

it('remembers where the window stood', () => {
  expect(readState(data)).toBeNull();
  saveState(data, PLACEMENT);
  expect(readState(data)).toEqual(PLACEMENT);
});

// In turn: a missing height, a width that is text, JSON that isn't a record, and JSON that breaks
// off.
it.each(['{"x":1,"y":2,"width":1200}', '{"x":1,"y":2,"width":"1200","height":800}', '[1]', '{"x":'])(
  'passes over the unusable state %s',
  (text) => {
    writeFileSync(join(data, 'window-state.json'), text);
    expect(readState(data)).toBeNull();
  },
);

/**
 * MAIN and LEFT meet at x = 0 and span 3840 together; LAPTOP leaves the top 40 pixels free.
 */
const MAIN = { x: 0, y: 0, width: 1920, height: 1040 };
const LAPTOP = { x: 0, y: 40, width: 1536, height: 824 };
const LEFT = { x: -1920, y: 0, width: 1920, height: 1040 };

// The snapped window ends at -968 + 976 = 8, so 8 pixels of it lie on MAIN, which is too little;
// the one at 1910 shows 10, which is enough. The window 2500 wide fits into 3840 but not into the
// 1920 of MAIN alone.
it.each([
  { name: 'on a display on the left', window: [-1500, 40, 1200, 800], areas: [MAIN, LEFT], expected: true },
  { name: 'on a display that is gone', window: [-1500, 40, 1200, 800], areas: [MAIN], expected: false },
  {
    name: 'snapped to the edge of a display that is gone',
    window: [-968, 0, 976, 1048],
    areas: [MAIN],
    expected: false,
  },
  { name: 'all but beyond an edge', window: [1910, 200, 1200, 800], areas: [MAIN], expected: true },
  { name: 'with its title bar above the display', window: [100, -25, 1200, 800], areas: [MAIN], expected: false },
  { name: 'with its title bar behind the task bar', window: [100, 5, 1200, 800], areas: [LAPTOP], expected: false },
  { name: 'with its title bar below the display', window: [100, 1032, 1200, 800], areas: [MAIN], expected: false },
  { name: 'over two displays', window: [-1000, 0, 2500, 900], areas: [MAIN, LEFT], expected: true },
  {
    name: 'as wide as two displays of which one is gone',
    window: [-1000, 0, 2500, 900],
    areas: [MAIN],
    expected: false,
  },
  { name: 'too high for the display', window: [10, 50, 1400, 900], areas: [LAPTOP], expected: false },
  {
    name: 'as large as the display with its invisible edges',
    window: [-8, 40, 1552, 832],
    areas: [LAPTOP],
    expected: true,
  },
  {
    name: 'of the minimum size on a smaller display',
    window: [-200, 0, 1024, 640],
    areas: [{ x: 0, y: 0, width: 1000, height: 560 }],
    expected: true,
  },
])('a window $name can be used: $expected', ({ window: [x = 0, y = 0, width = 0, height = 0], areas, expected }) => {
  // Position and size alone decide, so the maximized flag taken over from PLACEMENT has no effect.
  expect(onScreen({ ...PLACEMENT, position: { x, y }, size: { width, height } }, areas)).toBe(expected);
});

import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { WindowPlacement } from '../platform/host';
import { inMiddle, onScreen, readState, saveState } from './windowState';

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

it.each(['{"x":1,"y":2,"width":1200}', '{"x":1,"y":2,"width":"1200","height":800}', '[1]', '{"x":'])(
  'passes over the unusable state %s',
  (text) => {
    writeFileSync(join(data, 'window-state.json'), text);
    expect(readState(data)).toBeNull();
  },
);

it.each([
  { name: 'a display on the left', workArea: { x: -1920, y: 0, width: 1920, height: 1040 }, expected: true },
  { name: 'only touching the edge', workArea: { x: -300, y: 0, width: 1920, height: 1040 }, expected: false },
])('on screen with $name: $expected', ({ workArea, expected }) => {
  expect(onScreen(PLACEMENT, [workArea])).toBe(expected);
});

it.each([
  {
    name: 'of its usual size where there is room',
    workArea: { x: -1920, y: 40, width: 1920, height: 1040 },
    // (1920 - 1400) / 2 = 260, (1040 - 900) / 2 = 70
    expected: { position: { x: -1660, y: 110 }, size: { width: 1400, height: 900 } },
  },
  {
    name: 'no larger than the display',
    workArea: { x: 0, y: 25, width: 1280, height: 695 },
    expected: { position: { x: 0, y: 25 }, size: { width: 1280, height: 695 } },
  },
])('puts a window in the middle, $name', ({ workArea, expected }) => expect(inMiddle(workArea)).toEqual(expected));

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

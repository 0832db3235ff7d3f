import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { opensWindow } from './programBefore';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-try-'));
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true, force: true });
});

it.each([
  { name: 'opens its window and goes on', main: `process.send('open'); setTimeout(() => {}, 500)`, works: true },
  { name: 'shows the window of another copy', main: 'process.exit(0)', works: true },
  { name: 'ends with a fault', main: `throw new Error('A part is missing')`, works: false },
  { name: 'is killed', main: `process.kill(process.pid, 'SIGKILL')`, works: false },
])('tells a program that $name: $works', async ({ main, works }) => {
  const file = join(folder, 'main.mjs');
  writeFileSync(file, main);
  vi.spyOn(process, 'argv', 'get').mockReturnValue([process.execPath, file, '--try']);
  expect(await opensWindow()).toBe(works);
});

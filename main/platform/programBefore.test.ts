import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startProgramBefore, tryProgram } from './programBefore';
import { EXIT_CODES } from './startError';

vi.mock('./programFiles', async (load) => ({
  ...(await load<typeof import('./programFiles')>()),
  PACKAGED: true,
  PROGRAM_FOLDER: 'app',
}));
vi.mock('node:fs', async (load) => ({ ...(await load<typeof import('node:fs')>()), existsSync: () => true }));
const startProgram = vi.hoisted(() => vi.fn());
vi.mock('./startProgram', () => ({ startProgram }));

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-try-'));
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true, force: true });
});

it.each([
  { name: 'opens its window and goes on', main: `process.send('open'); setTimeout(() => {}, 500)`, code: 0 },
  { name: 'shows the window of another copy', main: 'process.exit(0)', code: 0 },
  { name: 'ends with a fault', main: `throw new Error('A part is missing')`, code: 1 },
  { name: 'is killed', main: `process.kill(process.pid, 'SIGKILL')`, code: 1 },
  { name: 'finds the drive full', main: 'process.exit(20)', code: 20 },
])('answers $code for a program that $name', async ({ main, code }) => {
  const file = join(folder, 'main.mjs');
  writeFileSync(file, main);
  vi.spyOn(process, 'argv', 'get').mockReturnValue([process.execPath, file, '--try']);
  expect(await tryProgram()).toBe(code);
});

it.each([
  { name: 'starts the program before when this one fails', exitCode: EXIT_CODES.failed, started: true },
  { name: 'leaves the journal to the copy that has it', exitCode: EXIT_CODES.journalHeld, started: false },
])('$name', async ({ exitCode, started }) => {
  startProgram.mockClear();
  expect(await startProgramBefore('It fails.', exitCode)).toBe(started);
  expect(startProgram).toHaveBeenCalledTimes(Number(started));
});

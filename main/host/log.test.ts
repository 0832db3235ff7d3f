/*
 * Checks the log on real files, in a temporary data folder made anew for each test: the form of
 * its lines, the mirroring of console errors, the size at which it rolls over and the recall of
 * its last lines.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { logFolder, openLog, recentLog, startLog, writeLog } from './log';

let data = '';
beforeEach(() => {
  data = mkdtempSync(join(tmpdir(), 'kestrune-log-'));
});
afterEach(() => rmSync(data, { recursive: true, force: true }));

const current = () => join(logFolder(data), 'kestrune.log');

it('names the versions first, then takes reports with all that came with them', () => {
  // Set before `openLog`, which binds the console method it finds and prints through it. The call
  // is then counted and stays out of the test output.
  const printed = vi.spyOn(console, 'error').mockImplementation(() => {});
  openLog(data);
  startLog([
    ['Kestrune', '1.2.3'],
    ['Node.js', '20'],
  ]);
  console.error('Export failed', new Error('disk full'));
  const lines = readFileSync(current(), 'utf8').split('\n');
  expect(lines[0]).toMatch(/^\d{4}-\d\d-\d\dT[\d:.]+Z INFO Kestrune started · Kestrune 1\.2\.3 · Node\.js 20$/);
  expect(lines[1]).toMatch(/Z ERROR Export failed Error: disk full$/);
  expect(lines[2]).toMatch(/^ +at /);
  expect(printed).toHaveBeenCalledTimes(1);
});

it.each([
  { size: 1_000_000, rolls: false },
  { size: 1_000_001, rolls: true },
])('a file of $size bytes rolls over: $rolls', ({ size, rolls }) => {
  openLog(data);
  writeFileSync(current(), 'x'.repeat(size));
  writeLog('info', 'next');
  // The limit must be passed, not just reached: 1,000,000 bytes grow by a line, while 1,000,001
  // move aside and leave a short new file.
  expect(statSync(current()).size > size).toBe(!rolls);
  expect(recentLog(data).at(-1)).toMatch(/INFO next$/);
});

it('recalls the last 300 lines over both files', () => {
  expect(recentLog(data)).toEqual([]);
  mkdirSync(logFolder(data));
  const lines = (name: string) => Array.from({ length: 200 }, (_, index) => `${name} ${index}`);
  writeFileSync(join(logFolder(data), 'kestrune.old.log'), `${lines('old').join('\n')}\n`);
  writeFileSync(current(), `${lines('new').join('\n')}\n`);
  expect(recentLog(data)).toEqual([...lines('old').slice(100), ...lines('new')]);
});

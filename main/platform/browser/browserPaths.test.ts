/*
 * Checks which browser files are found and in what order, against a temporary folder that is made
 * before each test and removed after it. Environment and platform are passed in, so the Windows
 * and the Linux search both run on whatever system runs the tests.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { browserPaths } from './browserPaths';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-browser-'));
});
afterEach(() => rmSync(folder, { recursive: true, force: true }));

/**
 * An empty file will do, because the search only asks whether the path exists.
 */
function install(...path: string[]): string {
  const file = join(folder, ...path);
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, '');
  return file;
}

it('takes Edge before Chrome on Windows, wherever they are installed', () => {
  const environment = { 'ProgramFiles(x86)': join(folder, 'x86'), LOCALAPPDATA: join(folder, 'local') };
  expect(browserPaths(environment, 'win32')).toEqual([]);
  const chrome = install('local', 'Google', 'Chrome', 'Application', 'chrome.exe');
  expect(browserPaths(environment, 'win32')).toEqual([chrome]);
  const edge = install('x86', 'Microsoft', 'Edge', 'Application', 'msedge.exe');
  // Chrome was there first, yet Edge leads: the order of browsers decides.
  expect(browserPaths(environment, 'win32')).toEqual([edge, chrome]);
});

it('looks along the path elsewhere', () => {
  const chromium = install('bin', 'chromium');
  expect(browserPaths({ PATH: [join(folder, 'none'), join(folder, 'bin')].join(delimiter) }, 'linux')).toEqual([
    chromium,
  ]);
});

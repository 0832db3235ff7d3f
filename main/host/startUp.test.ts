import { chmodSync, existsSync, mkdirSync, mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import type BetterSqlite3 from 'better-sqlite3';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { writeEndingBrowser } from '../platform/browser/testBrowser';
import { StartError } from '../platform/startError';
import { recentLog, writeLog } from './log';
import { startKestrune } from './startUp';

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-start-'));
});
afterEach(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
});

it.each([
  { name: 'data folder', file: 'data' },
  { name: 'log folder', file: join('data', 'logs') },
])('says in one sentence that the $name can’t be made', async ({ file }) => {
  const dataFolder = join(folder, 'data');
  mkdirSync(dirname(join(folder, file)), { recursive: true });
  writeFileSync(join(folder, file), '');
  await expect(startKestrune({ dataFolder, headless: true })).rejects.toThrow(StartError);
});

const driver = vi.hoisted(() => ({ missing: null as Error | null }));
vi.mock('better-sqlite3', async (load) => {
  const { default: Driver } = await load<{ default: typeof BetterSqlite3 }>();
  return {
    default: new Proxy(Driver, {
      construct(_driver, values) {
        if (driver.missing !== null) throw driver.missing;
        return Reflect.construct(Driver, values);
      },
    }),
  };
});

it('opens the log before a part of the program is missed, and says which one', async () => {
  driver.missing = new Error('Cannot find module win32-x64.node');
  try {
    await expect(startKestrune({ dataFolder: folder, headless: true })).rejects.toBe(driver.missing);
  } finally {
    driver.missing = null;
  }
  writeLog('error', 'the cause');
  expect(recentLog(folder)).toEqual([expect.stringMatching(/ERROR the cause$/)]);
});

it.each([
  { name: 'has been taken away', code: 'MODULE_NOT_FOUND' },
  { name: 'can’t be loaded', code: 'ERR_DLOPEN_FAILED' },
])('says what helps when the database’s driver $name, and where the log is', async ({ code }) => {
  driver.missing = Object.assign(new Error('win32-x64.node'), { code });
  try {
    const starting = startKestrune({ dataFolder: folder, headless: true });
    await expect(starting).rejects.toThrow(`install it again. Your journal stays as it is. The log is in ${folder}`);
  } finally {
    driver.missing = null;
  }
});

const background = vi.hoisted(() => vi.fn());
vi.mock('./startUpSteps', async (load) => {
  const { START_UP_STEPS } = await load<typeof import('./startUpSteps')>();
  const stuck = () => () => {
    throw new Error('stuck');
  };
  return { START_UP_STEPS: [stuck, ...START_UP_STEPS], BACKGROUND_STEPS: [background] };
});

it.runIf(process.platform === 'linux').each([
  { name: 'a new data folder, which others can’t read', dataFolder: 'data', rights: 0o700 },
  { name: 'a folder of the trader’s, which stays as open as it was', dataFolder: '.', rights: 0o755 },
])('says so of a browser that ends at once, and closes the journal in $name', async ({ dataFolder, rights }) => {
  writeFileSync(join(folder, 'chromium'), '#!/bin/sh\nexit 1\n', { mode: 0o755 });
  vi.stubEnv('PATH', folder);
  chmodSync(folder, 0o755);
  const data = join(folder, dataFolder);
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  await expect(startKestrune({ dataFolder: data, headless: true })).rejects.toThrow(StartError);
  expect(statSync(data).mode & 0o777).toBe(rights);
  expect(log).toHaveBeenCalledWith('Stopping a service failed', new Error('stuck'));
  // An upgraded journal is taken back after that: the study's pictures must still be there for it.
  expect(background).not.toHaveBeenCalled();
  // The last connection that is closed takes this file along.
  expect(existsSync(join(data, 'kestrune.db-wal'))).toBe(false);
});

it.runIf(process.platform === 'linux')('ends without a word when the trader closes the window at once', async () => {
  writeEndingBrowser(join(folder, 'chromium'), 0);
  vi.stubEnv('PATH', folder);
  const log = vi.spyOn(console, 'warn');
  expect(await startKestrune({ dataFolder: join(folder, 'data'), headless: true })).toBeNull();
  expect(log).not.toHaveBeenCalled();
  expect(background).not.toHaveBeenCalled();
  expect(existsSync(join(folder, 'data', 'kestrune.db-wal'))).toBe(false);
});

import { chmodSync, mkdirSync, mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { StartError } from '../platform/startError';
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

it.runIf(process.platform === 'linux')(
  'says so of a browser that ends at once, and keeps the data private',
  async () => {
    writeFileSync(join(folder, 'chromium'), '#!/bin/sh\nexit 1\n', { mode: 0o755 });
    vi.stubEnv('PATH', folder);
    chmodSync(folder, 0o755);
    await expect(startKestrune({ dataFolder: folder, headless: true })).rejects.toThrow(StartError);
    expect(statSync(folder).mode & 0o077).toBe(0);
  },
);

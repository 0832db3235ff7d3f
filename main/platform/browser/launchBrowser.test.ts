import { existsSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { browserPaths } from './browserPaths';
import { launchBrowser } from './launchBrowser';
import { writeBrowserOfVersion, writeEndingBrowser } from './testBrowser';

// The pauses of 1 and 5 seconds between tries pass at once; the limit on a silent browser uses the
// global timer and stays real.
vi.mock('node:timers/promises', () => ({ setTimeout: async () => {} }));

let folder = '';
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-launch-'));
  vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
  rmSync(folder, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 });
});

function browserScript(name: string, lines: string): string {
  const file = join(folder, name);
  // Without the execute bits the script couldn't be started at all.
  writeFileSync(file, `#!/bin/sh\n${lines}\n`, { mode: 0o755 });
  return file;
}

it.skipIf(process.platform === 'win32')('goes on to the browser that can be used', async () => {
  const removed = join(folder, 'removed');
  const broken = browserScript('broken', 'exit 1');
  const ending = join(folder, 'ending');
  writeEndingBrowser(ending, 1);
  const old = join(folder, 'old');
  writeBrowserOfVersion(old, '130.0.6723.0');
  const [real = ''] = browserPaths();
  const ended = join(folder, 'ended');
  const greeted = join(folder, 'greeted');
  // First it ends, as after an update of its own; then it greets its user in place of the page.
  const used = browserScript(
    'used',
    `if [ ! -e "${ended}" ]; then touch "${ended}"; exit 36; fi
if [ ! -e "${greeted}" ]; then touch "${greeted}"; for one; do case $one in --app=*) set -- "$@" --app=about:blank;; esac; done; fi
exec "${real}" "$@"`,
  );

  const { browser, page, executable } = await launchBrowser([removed, broken, ending, old, used], {
    profileFolder: join(folder, 'profile'),
    headless: true,
  });
  expect(executable).toBe(used);
  expect(await page.title()).toBe('Kestrune');
  expect(existsSync(greeted)).toBe(true);
  await browser.close();
});

it.skipIf(process.platform === 'win32')('says when an update of the browser would help', async () => {
  const old = join(folder, 'old');
  // Version 130 is one below the oldest accepted. Its error must win although the missing browser
  // after it fails last.
  writeBrowserOfVersion(old, '130.0.6723.0');
  const launching = launchBrowser([old, join(folder, 'removed')], {
    profileFolder: join(folder, 'profile'),
    headless: true,
  });
  await expect(launching).rejects.toThrow('version 130.0.6723.0, is too old');
});

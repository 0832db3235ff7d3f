/*
 * Builds the program in installed mode into a temporary folder, starts it there in a process of
 * its own and compares what that process prints about its window. The folder holds the build, the
 * copied parts, the browser's wrapper and the home folder, and is removed at the end.
 */
import { execFile, spawnSync } from 'node:child_process';
import { chownSync, cpSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { build } from 'vite';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { browserPaths } from '../main/platform/browser/browserPaths';

const IS_ROOT = process.getuid?.() === 0;
/** The user "nobody" of every Linux. */
const NOBODY = 65534;

// As root or without a window the browser keeps its warnings to itself, and only on Linux a window needs no display.
const canRun =
  process.platform === 'linux' &&
  // Some containers let only root start a browser.
  (!IS_ROOT || spawnSync('unshare', ['--user', 'true'], { uid: NOBODY, gid: NOBODY }).status === 0);

let folder = '';
beforeAll(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-trader-'));
});
afterAll(() => rmSync(folder, { recursive: true, force: true, maxRetries: 5 }));

it.runIf(canRun)('starts for an ordinary user, without a warning of the browser across the window', async () => {
  // The checkout may lie where only root can read.
  await build({
    configFile: 'vite.main.config.ts',
    mode: 'installed',
    logLevel: 'error',
    build: { ssr: 'e2e/traderStart.ts', outDir: join(folder, 'dist', 'main') },
  });
  const parts = ['package.json', 'dist/renderer', 'main/platform/browser/zoomExtension', 'node_modules/better-sqlite3'];
  for (const part of parts) cpSync(part, join(folder, part), { recursive: true });
  const [browser = ''] = browserPaths();
  // The folder comes first in PATH, so "chromium" is found here. The script hands on all arguments
  // and adds one that lets the browser run without a display.
  const withoutDisplay = `#!/bin/sh\nexec "${browser}" "$@" --ozone-platform=headless\n`;
  writeFileSync(join(folder, 'chromium'), withoutDisplay, { mode: 0o755 });
  const home = join(folder, 'home');
  mkdirSync(home);
  // A folder made by mkdtemp is open to its owner only, so as root it is given to the user who
  // will run the program.
  if (IS_ROOT) for (const own of [folder, home]) chownSync(own, NOBODY, NOBODY);

  // The user is changed last: without root's rights the process could no longer change its groups.
  const become = IS_ROOT ? `process.setgroups([]); process.setgid(${NOBODY}); process.setuid(${NOBODY});` : '';
  const program = JSON.stringify(join(folder, 'dist', 'main', 'traderStart.js'));
  const start = `${become} import(${program}).catch((error) => { console.error(error); process.exit(1); })`;
  const { stdout } = await promisify(execFile)(process.execPath, ['-e', start], {
    cwd: folder,
    env: { PATH: `${folder}:${process.env.PATH}`, HOME: home, DISPLAY: 'none' },
  });
  // A height of 0 means that no bar stands between the window's frame and the page.
  expect(JSON.parse(stdout)).toEqual({ isRoot: false, text: 'Welcome to Kestrune', barHeight: 0 });
});

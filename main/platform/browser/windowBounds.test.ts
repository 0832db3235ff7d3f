/*
 * Runs a real browser without a visible window on two made-up displays and checks what
 * followBounds remembers of its window. The tests move the window straight through the browser's
 * protocol, so the follower learns of a change only when a test calls refresh(). They then compare
 * either the browser's own bounds or the follower's current().
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { CDPSession, Protocol } from 'puppeteer-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { WindowPlacement } from '../host';
import { browserPaths } from './browserPaths';
import { type LaunchedBrowser, launchBrowser } from './launchBrowser';
import { followBounds, type WindowBounds } from './windowBounds';

/** A laptop's display with its task bar, and a monitor on its right. */
const DISPLAYS = '{1536x864 workAreaBottom=40}{1920x1080 workAreaBottom=40}';

let folder = '';
let launched: LaunchedBrowser;
let session: CDPSession;
let followed: WindowBounds;

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-bounds-'));
  const executable = join(folder, 'chromium');
  // The script passes on what launchBrowser asks for and adds the displays. Through exec the
  // browser takes over the shell's process, so the one that was launched is the browser itself.
  writeFileSync(executable, `#!/bin/sh\nexec "${browserPaths()[0]}" "$@" "--screen-info=${DISPLAYS}"\n`, {
    mode: 0o755,
  });
  const placement = placeless({ width: 1400, height: 900 });
  launched = await launchBrowser([executable], { profileFolder: join(folder, 'profile'), headless: true, placement });
  session = await launched.page.createCDPSession();
  followed = await follow(placement);
});
afterEach(async () => {
  // The profile lies in the folder, so the browser has to end before the folder can go.
  await launched.browser.close();
  rmSync(folder, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 });
});

const placeless = (size: WindowPlacement['size']) => ({ position: null, size, maximized: false, fullScreen: false });

const follow = (placement: WindowPlacement) =>
  followBounds(session, { placement, minimumSize: { width: 1024, height: 640 }, placed: () => {} });

async function bounds(): Promise<Protocol.Browser.Bounds> {
  return (await session.send('Browser.getWindowForTarget')).bounds;
}

async function change(next: Protocol.Browser.Bounds): Promise<void> {
  const { windowId } = await session.send('Browser.getWindowForTarget');
  await session.send('Browser.setWindowBounds', { windowId, bounds: next });
}

// Windows starts no script as a browser.
const onDisplays = it.skipIf(process.platform === 'win32');

// The display leaves 864 - 40 = 824 of the 900 asked for.
onDisplays('opens a window without a place no larger than the display', async () => {
  expect(await bounds()).toMatchObject({ left: 10, top: 0, width: 1400, height: 824 });
});

// The quarter is smaller than the minimum of 1024 by 640, so refresh() has to send the grown
// bounds back to the browser.
onDisplays('keeps a window that is snapped to a quarter of the display on it', async () => {
  await change({ left: 760, top: 412, width: 784, height: 420 });
  await followed.refresh();
  // It ends where it ended: 760 + 784 - 1024 = 520, 412 + 420 - 640 = 192
  expect(await bounds()).toMatchObject({ left: 520, top: 192, width: 1024, height: 640 });
});

onDisplays('follows a window, but not by what is rounded on a scaled display', async () => {
  await followed.refresh();
  const first = followed.current();
  // Off by 1 and 2 from the 10 and 1400 before, which counts as rounding.
  await change({ left: 9, width: 1402 });
  await followed.refresh();
  expect(followed.current()).toEqual(first);
  // Now 50 further right, a real move; the width of 1402 still counts as rounding, so the
  // remembered size stays.
  await change({ left: 60, width: 1402 });
  await followed.refresh();
  expect(followed.current()).toEqual({ ...first, position: { x: 60, y: 0 } });
  await change({ width: 1300 });
  await followed.refresh();
  expect(followed.current()).toMatchObject({ position: { x: 60, y: 0 }, size: { width: 1300, height: 824 } });
});

onDisplays.each([
  { name: 'moved there by the system', seen: false },
  { name: 'dragged there, and seen on the way', seen: true },
])('comes back on the display that it fills, $name', async ({ seen }) => {
  // The laptop's display ends at 1536, so this place is on the monitor.
  await change({ left: 1700, top: 100, width: 1800, height: 900 });
  await followed.refresh();
  const own = followed.current();
  await change({ windowState: 'maximized' });
  await followed.refresh();
  expect(followed.current()).toEqual({ ...own, maximized: true });

  await change({ windowState: 'normal' });
  await change({ left: 100 });
  // Unseen, the last normal place is still the one on the monitor, which shares nothing with the
  // laptop's work area. Seen, it is on the laptop, but 1800 by 900 is too large for 1536 by 824.
  // Both ways the window gets a new place in the middle, cut to the work area.
  if (seen) await followed.refresh();
  await change({ windowState: 'maximized' });
  await followed.refresh();
  const onLaptop = { position: { x: 0, y: 0 }, size: { width: 1536, height: 824 } };
  expect(followed.current()).toEqual({ ...onLaptop, maximized: true, fullScreen: false });
});

onDisplays('has a place to come back to when it was maximised as soon as it appeared', async () => {
  // This follower starts without a position, and no refresh() may come before the window is
  // maximised, or it would learn one. The size it keeps is the 1200 by 800 it was given, not that
  // of the window.
  followed = await follow(placeless({ width: 1200, height: 800 }));
  await change({ windowState: 'maximized' });
  await followed.refresh();
  // (1536 - 1200) / 2 = 168, (824 - 800) / 2 = 12
  const inMiddle = { position: { x: 168, y: 12 }, size: { width: 1200, height: 800 } };
  expect(followed.current()).toEqual({ ...inMiddle, maximized: true, fullScreen: false });
});

/*
 * Opens a headless window on a throwaway data folder and counts page loads around a reload that is
 * asked for during the opening.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { createDesktopHost } from './desktopHost';

it('loads a page anew that was just opening, since it has asked for some things already', async () => {
  const dataFolder = mkdtempSync(join(tmpdir(), 'kestrune-host-'));
  const host = createDesktopHost({ dataFolder, headless: true });
  let loads = 0;
  void host.openWindow({
    placement: { position: null, size: { width: 1200, height: 800 }, maximized: false, fullScreen: false },
    minimumSize: { width: 1024, height: 640 },
    request: async () => ({ ok: true, text: '' }),
    message() {},
    pageLoads() {
      loads += 1;
    },
    placed() {},
  });
  let before = 0;
  // The opening was not awaited, so the reload has to wait for it itself: `between` then sees one
  // load, and the reload adds the second.
  await host.reloadWindow(() => {
    before = loads;
  });
  expect([before, loads]).toEqual([1, 2]);
  // Comes before the deletion, since the browser's profile lies in this folder; the retries cover
  // files held a little longer.
  await host.closeWindow();
  rmSync(dataFolder, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 });
});

import { join } from 'node:path';
import type { Browser, CDPSession } from 'puppeteer-core';
import { PROGRAM_FOLDER } from '../programFiles';

const EXTENSION_FOLDER = join(PROGRAM_FOLDER, 'main', 'platform', 'browser', 'zoomExtension');

type PageZoom = {
  set(factor: number): Promise<void>;
  /** Brings back the factor set last, which the "Reset" in the browser's own zoom box changes. */
  keep(): Promise<void>;
};

/**
 * Real page zoom, as the browser's own menu does it: only an extension can ask for it. The browser remembers the
 * factor, so that the extension is needed only after a change.
 */
export function pageZoom(browser: Browser, session: CDPSession): PageZoom {
  let worker: Promise<ZoomWorker> | null = null;
  let wanted: number | null = null;

  async function set(factor: number): Promise<void> {
    if (!(factor >= 0.5 && factor <= 2)) return;
    wanted = factor;
    const { cssVisualViewport } = await session.send('Page.getLayoutMetrics');
    if (Math.abs((cssVisualViewport.zoom ?? 1) - factor) < 0.001) return;
    worker ??= startWorker(browser);
    await (await worker)(factor);
  }
  return {
    set,
    async keep() {
      if (wanted !== null) await set(wanted);
    },
  };
}

type ZoomWorker = (factor: number) => Promise<void>;

async function startWorker(browser: Browser): Promise<ZoomWorker> {
  const id = await browser.installExtension(EXTENSION_FOLDER);
  const target = await browser.waitForTarget(
    (candidate) => candidate.type() === 'service_worker' && candidate.url().startsWith(`chrome-extension://${id}/`),
  );
  const worker = await target.worker();
  if (worker === null) throw new Error('The zoom extension has not started.');
  return async (factor) => {
    await worker.evaluate((value) => Reflect.get(globalThis, 'setZoom')(value), factor);
  };
}

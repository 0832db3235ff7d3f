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
 * factor, so that the extension is there for the moment of a change only; Edge warns of one that stays.
 */
export function pageZoom(browser: Browser, session: CDPSession): PageZoom {
  let wanted: number | null = null;
  let last = Promise.resolve();

  async function apply(): Promise<void> {
    if (wanted === null) return;
    const { cssVisualViewport } = await session.send('Page.getLayoutMetrics');
    if (Math.abs((cssVisualViewport.zoom ?? 1) - wanted) >= 0.001) await zoomByExtension(browser, wanted);
  }
  // One change would take the extension away from another.
  const keep = () => {
    last = last.catch(() => {}).then(apply);
    return last;
  };
  return {
    async set(factor) {
      if (!(factor >= 0.5 && factor <= 2)) return;
      wanted = factor;
      await keep();
    },
    keep,
  };
}

async function zoomByExtension(browser: Browser, factor: number): Promise<void> {
  const id = await browser.installExtension(EXTENSION_FOLDER);
  try {
    const target = await browser.waitForTarget(
      (candidate) => candidate.type() === 'service_worker' && candidate.url().startsWith(`chrome-extension://${id}/`),
    );
    const worker = await target.worker();
    if (worker === null) throw new Error('The zoom extension has not started.');
    await worker.evaluate((value) => Reflect.get(globalThis, 'setZoom')(value), factor);
  } finally {
    await browser.uninstallExtension(id);
  }
}

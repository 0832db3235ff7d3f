import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { PAGES } from '../renderer/journal/pages';
import { SCENES, type Scene } from './scenes';

const SIZES = [
  { suffix: '', width: 1600, height: 1000 },
  { suffix: '-small', width: 1024, height: 640 },
];
const MODES = ['dark', 'light'] as const;

/** Takes every page and scene, or the named ones, in both colour modes and sizes. A page's name brings its scenes too. */
export async function takePictures(page: Page, folder: string, names: readonly string[]): Promise<void> {
  const pages = PAGES.map(({ id }): Scene => ({ name: id, page: id, steps: async () => {} }));
  const all = [...pages, ...SCENES];
  const unknown = names.filter((name) => !all.some((scene) => scene.name === name));
  if (unknown.length > 0) {
    throw new Error(`Nothing is called ${unknown.join(', ')}. There are ${all.map(({ name }) => name).join(', ')}.`);
  }
  mkdirSync(folder, { recursive: true });
  for (const scene of all) {
    if (names.length > 0 && !names.includes(scene.name) && !names.includes(scene.page)) continue;
    await setUp(page, scene);
    for (const { suffix, ...viewport } of SIZES) {
      await page.setViewport(viewport);
      for (const mode of MODES) {
        await page.emulateMediaFeatures([
          { name: 'prefers-color-scheme', value: mode },
          { name: 'prefers-reduced-motion', value: 'reduce' },
        ]);
        await page.evaluate(untilQuiet);
        await page.screenshot({ path: join(folder, `${scene.name}-${mode}${suffix}.png`) });
      }
    }
  }
  console.log(`The pictures are in ${folder}`);
}

/** Opens the scene's page as a trader sees it who has changed no preference; only the colours follow the system. */
async function setUp(page: Page, { name, page: id, steps }: Scene): Promise<void> {
  await page.setViewport({ width: 1600, height: 1000 });
  await page.evaluate((active) => {
    window.localStorage.clear();
    window.localStorage.setItem('ui.colorMode', '"system"');
    window.localStorage.setItem('ui.activePage', JSON.stringify(active));
  }, id);
  await page.reload();
  await page.evaluate(untilQuiet);
  try {
    await steps(page);
  } catch (cause) {
    throw new Error(`The steps of "${name}" failed`, { cause });
  }
}

/**
 * Runs in the page: resolves when it has been drawn, nothing has changed for a moment, every picture is there and no
 * work goes on.
 */
async function untilQuiet(): Promise<void> {
  const [moment, longest] = [150, 60_000];
  const start = performance.now();
  let changed = start;
  const observer = new MutationObserver(() => {
    changed = performance.now();
  });
  observer.observe(document, { subtree: true, childList: true, attributes: true, characterData: true });
  const isLoading = () =>
    !document.querySelector('main')?.textContent.trim() ||
    [...document.images].some((image) => !image.complete) ||
    document.querySelector('.spinner, [aria-busy=true]') !== null;
  while (performance.now() - changed < moment || isLoading()) {
    if (performance.now() - start > longest) throw new Error('The page is still at work');
    await new Promise((resolve) => setTimeout(resolve, 30));
  }
  observer.disconnect();
}

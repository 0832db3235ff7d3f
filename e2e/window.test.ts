/*
 * Tries what belongs to the window as a whole: links to the web, dialogs, keys that work from any
 * page, a preference over a restart and an early end. The tests share one journey without trades,
 * and the page opened in one can be where a later one returns to. Only the last starts another
 * copy, with a data folder of its own.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startKestrune } from '../main/host/startUp';
import { endRunningCopy } from '../main/platform/singleCopy';
import { type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
});
afterAll(() => journey.end());

it('opens a web link in the system’s browser and stays on its page', async () => {
  const { page } = journey;
  const before = page.url();
  // One target would replace the program's page and the other would open a second window. Neither
  // may happen.
  for (const target of ['_self', '_blank']) {
    await page.evaluate((where) => void window.open(`https://example.com/${where}`, where), target);
  }
  await expect.poll(() => journey.opened).toEqual(['https://example.com/_self', 'https://example.com/_blank']);
  await press(page, 'Trades');
  await see(page, 'No trades yet');
  expect(page.url()).toBe(before);
});

it('closes a dialog by a press beside it, but not by a text selection that ends there', async () => {
  const { page } = journey;
  await press(page, 'Help');
  await press(page, 'Results in R');
  const text = await page.locator('[role=dialog] p').waitHandle();
  await text.hover();
  // The button goes down on the text and comes up beside the dialog, as when a selection is drawn
  // too far.
  await page.mouse.down();
  await page.mouse.move(5, 5);
  await page.mouse.up();
  expect(await isDialogOpen(page)).toBe(true);
  // The same point closes the dialog once the press also begins there.
  await page.mouse.click(5, 5);
  expect(await isDialogOpen(page)).toBe(false);
});

it('keeps Tab in a dialog, also from a text that its buttons stand above', async () => {
  const { page } = journey;
  await press(page, 'Help');
  await press(page, 'Backups and restore');
  await page.locator('[role=dialog] [data-place]:focus').wait();
  for (let times = 0; times < 2; times += 1) {
    await page.keyboard.press('Tab');
    expect(await page.$('[role=dialog] button:focus')).not.toBeNull();
  }
  await page.keyboard.press('Escape');
});

it('keeps a dialog open whose button was pressed twice', async () => {
  const { page } = journey;
  await page.locator('::-p-aria(Help)').click();
  const entry = await page.locator('::-p-aria(Results in R)').waitHandle();
  const { x, y } = await entry.clickablePoint();
  // The point is worked out beforehand, so the second click goes to the same spot even when the
  // dialog already lies over the entry.
  await page.mouse.click(x, y, { count: 2 });
  expect(await isDialogOpen(page)).toBe(true);
  await page.keyboard.press('Escape');
});

it('finds a place by its name and goes to and fro between two pages', async () => {
  const { page } = journey;
  await pressWithControl(page, 'F');
  await page.keyboard.type('goals');
  await page.keyboard.press('Enter');
  await page.locator('h1 ::-p-text(Goals)').wait();
  // The page before this one is the empty list of trades, opened by the first test.
  await pressWithControl(page, 'Tab');
  await see(page, 'No trades yet');
});

it('keeps a preference over a restart', async () => {
  await press(journey.page, 'Switch to light mode');
  await journey.restart();
  // The button names the mode it would switch to, so "dark" here means that light is on.
  await journey.page.locator('::-p-aria(Switch to dark mode)').wait();
  expect(await journey.page.evaluate(() => document.documentElement.dataset.mode)).toBe('light');
});

it('ends when another process asks it to while it still starts', async () => {
  const dataFolder = join(journey.folder, 'starting');
  // The start is not awaited, because the request to end has to arrive while it is under way.
  const starting = startKestrune({ dataFolder, headless: true });
  // The log file is the sign that the start has begun.
  await vi.waitUntil(() => existsSync(join(dataFolder, 'logs', 'kestrune.log')));
  void endRunningCopy(dataFolder);
  // A start that gives no running copy is fine too. Otherwise the test waits until that copy has
  // closed.
  await (await starting)?.closed;
});

function isDialogOpen(page: Page): Promise<boolean> {
  return page.evaluate(() => document.querySelector('[role=dialog]') !== null);
}

async function pressWithControl(page: Page, key: 'F' | 'Tab'): Promise<void> {
  await page.keyboard.down('Control');
  await page.keyboard.press(key);
  await page.keyboard.up('Control');
}

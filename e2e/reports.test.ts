/*
 * Walks through the weekly and monthly reports in one session of 25 trades: the list of weeks, the
 * trades behind a chart, the PDF and the tabs. The tests share the page, and the first three rely
 * on the weekly report opened at the start. The last one moves on to the monthly tab and provokes
 * a key press at an awkward moment.
 */
import { statSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 25 });
  await press(journey.page, 'Reports');
  await press(journey.page, 'Weekly');
});
afterAll(() => journey.end());

const weeks = () => journey.page.$$eval('nav[aria-label=Weeks] li', (rows) => rows.map((row) => row.textContent));

it('lists as many weeks as are typed, and steps through all of them', async () => {
  const { page } = journey;
  await page.waitForSelector('nav[aria-label=Weeks] li');
  const all = await weeks();
  // With only two weeks, cutting the list down to two would prove nothing.
  expect(all.length).toBeGreaterThan(2);
  await page.focus('[aria-label="Weeks to list"]');
  // Two Backspaces clear a number of up to two digits before the 2 is typed.
  for (const key of ['Backspace', 'Backspace', '2'] as const) await page.keyboard.press(key);
  await expect.poll(weeks).toEqual(all.slice(0, 2));

  // Stepping goes on past the two listed weeks: five weeks in all would take four presses to reach
  // the oldest.
  for (let step = 1; step < all.length; step++) await press(page, 'Older');
  const title = await page.$eval('article h2', (heading) => heading.textContent ?? '');
  expect(all.at(-1)).toContain(title);
  expect(await page.$eval('[aria-label=Older]', (button) => button.matches(':disabled'))).toBe(true);
});

it('opens the trades behind a chart, and a trade of the list below beside it', async () => {
  const { page } = journey;
  await page.locator('[aria-label$="result by day"]').click();
  await page.waitForSelector('[role=dialog][aria-label^=Day]');
  await page.keyboard.press('Escape');
  await page.waitForSelector('[role=dialog]', { hidden: true });

  await press(page, 'Below');
  await page.locator('tbody td:nth-child(2)').click();
  await page.waitForSelector('section[aria-label="Trade details"]');
  expect(await page.$$eval('thead th', (heads) => heads.length)).toBe(7);
});

it('saves the week as a PDF', async () => {
  const report = join(journey.folder, 'week.pdf');
  journey.choose.savePath = report;
  await press(journey.page, 'Export PDF');
  await see(journey.page, `PDF saved: ${report}`);
  // The size only shows that the file has real content.
  expect(statSync(report).size).toBeGreaterThan(10_000);
});

it('follows quick arrow keys on the tabs', async () => {
  const { page } = journey;
  await press(page, 'Monthly');
  await page.waitForSelector('#reports-panel-monthly');
  // On a busy PC the next key arrives between the drawing of the page and what comes right after it.
  await page.emulateCPUThrottling(6);
  await page.$eval('[role=tabpanel]', (panel) => {
    // The observer runs right after the script that changed the panel, before later tasks. It
    // disconnects first, so just one extra key is sent, to whatever has the focus at that moment.
    const drawn = new MutationObserver(() => {
      drawn.disconnect();
      document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: 'ArrowRight', bubbles: true }));
    });
    drawn.observe(panel, { attributes: true });
  });
  await page.keyboard.press('ArrowRight');
  // Two arrow presses, one real and one sent by the observer, must lead two tabs on from Monthly.
  await page.waitForSelector('#reports-tab-prop:focus[aria-selected=true]', { timeout: 5000 });
  await page.waitForSelector('#reports-panel-prop', { timeout: 5000 });
  await page.emulateCPUThrottling(null);
});

/*
 * Drives the running app with keys and clicks, and checks that a second press (another Enter, a
 * held key, the second click of a double click) does nothing to what has taken the first one's
 * place. One journey with six trades is started for the whole run, and the tests depend on their
 * order: each goes on from the view and data that the one before left. Trade 6 gets its
 * screenshots in one test and is opened again in the last. Data is prepared through ask, while the
 * behaviour under test goes through the page.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ask, type Journey, PICTURE, press, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 6 });
});
afterAll(() => journey.end());

/** Presses a control by key; once it has lost the keyboard, that has gone to a place where Enter does nothing. */
async function pressAway(selector: string): Promise<void> {
  const control = await journey.page.waitForSelector(selector);
  await control?.focus();
  await journey.page.keyboard.press('Enter');
  // Without this wait the second Enter could still reach the old control, and the caller would
  // learn nothing about the place that takes over the keyboard.
  await journey.page.locator('[data-place]:focus').wait();
  await journey.page.keyboard.press('Enter');
}

it('restores one deleted trade for each press, however often Enter comes', async () => {
  const { page } = journey;
  await ask(page, 'deleteTrades', [1, 2, 3]);
  await press(page, 'Settings');
  await page.locator('nav ::-p-aria([name="Deleted"][role="button"])').click();
  const rows = '.card[aria-label="Trades"] li';
  await page.locator(rows).wait();
  // A screen reader tells them apart.
  const buttons = await page.$$eval(`${rows} button`, (all) => all.map((one) => one.textContent + one.ariaDescription));
  // Three deleted trades with two buttons each make 6. The set shrinks as soon as two buttons
  // share both text and description.
  expect(new Set(buttons).size).toBe(6);

  await pressAway(`${rows} ::-p-text(Restore)`);
  // Tab goes on from the row that came in its place.
  await page.keyboard.press('Tab');
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('Restore');
  // Three rows less one. Had the second Enter restored the next row as well, one would be left.
  expect(await page.$$(rows)).toHaveLength(2);

  await pressAway(`${rows} ::-p-text(Remove for good)`);
  await page.keyboard.press('Escape');
  await page.locator(`${rows} :focus`).wait();
  // Still 2: the first Enter removed nothing by itself, the second didn't confirm it, and Escape
  // left the rows alone.
  expect(await page.$$(rows)).toHaveLength(2);
});

it('never lets the key that asks for a screenshot to be deleted answer the question', async () => {
  const { page, folder } = journey;
  writeFileSync(join(folder, 'chart.png'), PICTURE);
  // The same picture goes in twice, so that the count of 2 at the end shows a loss even if a bin
  // remains.
  await ask(page, 'addScreenshotFiles', { tradeId: 6 }, [join(folder, 'chart.png'), join(folder, 'chart.png')]);
  await press(page, 'Trades');
  await page.locator('tr[data-trade-id="6"] td:nth-child(3)').click();
  const bins = '[aria-label="Delete screenshot"]';
  await pressAway(bins);
  await page.keyboard.press('Escape');
  // The question went, not the trade behind it, and its button has the keyboard back.
  await page.locator(`[role=dialog] ${bins}:focus`).wait();
  expect(await page.$$(bins)).toHaveLength(2);
});

it('sends no chart into a replay by the key that opens its window', async () => {
  const { page, choose, folder } = journey;
  const chart = { time: new Date().toISOString(), symbol: 'ES', account: 'Sim1', study: '1.4.1' };
  // The folder and its status file have to stand before chooseDataFolder is asked, since the
  // replay button is waited for right after it.
  choose.folder = join(folder, 'Sierra Chart');
  mkdirSync(join(choose.folder, 'Kestrune'), { recursive: true });
  writeFileSync(join(choose.folder, 'Kestrune', 'status__ES.json'), JSON.stringify(chart));
  await ask(page, 'chooseDataFolder');
  const opener = await page.waitForSelector('[role=dialog] ::-p-text(Replay on SC)');
  await opener?.press('Enter');
  // A disabled button ignores Enter anyway, so the second press counts as a test only once the
  // button could be pressed.
  await page.locator('[role=dialog] button[type=submit]:enabled').wait();
  await page.keyboard.press('Enter');
  expect(await page.$eval('button[type=submit]', (go) => go.textContent)).toBe('Go');
  await page.keyboard.press('Escape');
  await ask(page, 'useDefaultDataFolder');
});

it('takes Enter for one press however long it is held', async () => {
  const { page } = journey;
  // Closes the trade window left open by the tests before; otherwise the check for no dialog below
  // would find that one.
  await page.keyboard.press('Escape');
  await page.focus('[aria-label^="Quick actions"]');
  await page.keyboard.down('Enter');
  await page.locator('[role=menuitem]:focus').wait();
  // A second down without an up in between is sent as a repeat, just as a held key does it. If the
  // repeat counted as a press, it would choose the menu entry that now has the focus.
  await page.keyboard.down('Enter');
  await page.keyboard.up('Enter');
  expect(await page.$('[role=dialog]')).toBeNull();
  await page.keyboard.press('Escape');
});

it('ends a rename by Enter also when the name stays, and gives the keyboard back to its button', async () => {
  const { page } = journey;
  await press(page, 'Settings');
  await page.locator('nav ::-p-aria([name="Tags & checklists"][role="button"])').click();
  const name = await page.waitForSelector('[title="Rename item"]');
  await name?.press('Enter');
  await page.locator('input[aria-label="Rename item"]:focus').wait();
  await page.keyboard.press('Enter');
  await page.locator('[title="Rename item"]:focus').wait();
  expect(await page.$('input[aria-label="Rename item"]')).toBeNull();

  // Unless another box was pressed meanwhile: its text would go to the button, which its first space presses.
  await name?.click();
  await page.locator('input[aria-label="Rename item"]:focus').wait();
  await page.click('[aria-label="New strategy"]');
  expect(await page.$eval(':focus', ({ ariaLabel }) => ariaLabel)).toBe('New strategy');
  await press(page, 'Trades');
});

it('bookmarks one trade for a double click, also where the table is sorted by them', async () => {
  const { page } = journey;
  // Sorted by bookmarks, a row can move as soon as it is marked, and the second click would then
  // meet another trade's button.
  await page.locator('th ::-p-aria([name="Bookmark"][role="button"])').click();
  await page.locator('tbody ::-p-aria(Bookmark this trade)').click({ count: 2, delay: 100 });
  await page.locator('tbody [aria-pressed=true]').wait();
  expect(await page.$$('tbody [aria-pressed=true]')).toHaveLength(1);
});

it('presses nothing behind a menu by the second click of a double click on its entry', async () => {
  const { page } = journey;
  await page.locator('tbody [aria-haspopup=menu]').click();
  const entry = await page.waitForSelector('[popover] ::-p-text(Trend following)');
  // Taken while the entry is still there, because the second click has to hit the same point after
  // the menu is gone.
  const { x, y } = (await entry?.clickablePoint()) ?? { x: 0, y: 0 };
  await page.mouse.click(x, y);
  await page.waitForSelector('[popover]', { hidden: true });
  // One click that the browser counts as the second of a double click. It is sent apart from the
  // first so that the menu is surely closed in between.
  await page.mouse.click(x, y, { clickCount: 2 });
  expect(await page.$('[popover], [role=dialog]')).toBeNull();
});

it('scrolls an open trade at once, and gives the keyboard back to its row', async () => {
  const { page } = journey;
  // A low window makes the trade taller than its place. With nothing to scroll, scrollTop would
  // stay 0.
  await page.setViewport({ width: 1024, height: 640 });
  await page.focus('tr[data-trade-id="6"]');
  await page.keyboard.press('Enter');
  await page.locator('[role=dialog]').wait();
  await page.keyboard.press('PageDown');
  await expect.poll(() => page.$eval('[role=dialog] [data-place]', ({ scrollTop }) => scrollTop)).toBeGreaterThan(0);
  await page.keyboard.press('Escape');
  await page.locator('tr[data-trade-id="6"]:focus').wait();
});

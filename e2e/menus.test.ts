/*
 * Checks how menus and dialogs open, close and hand the keyboard on, with real presses and keys in
 * the running program. The tests share one journal of 3 trades and one page, so each has to close
 * what it opened before the next begins. Where it matters what lies under the pointer, `pressAt`
 * presses at a point of the window instead of on a control.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { ElementHandle } from 'puppeteer-core';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { ask, type Journey, press, see, startJourney } from './journey';

/** An item of the "Context" list that every new journal has. */
const TREND_DAY = 12;

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 3 });
  // With a gauge of 5 the tag takes a score, which gives the first test a field to type in.
  await ask(journey.page, 'editTags', { type: 'setGauge', tagId: TREND_DAY, gaugeMax: 5, lowerIsBetter: false });
  await press(journey.page, 'Trades');
  await see(journey.page, '3 trades');
});
afterAll(() => journey.end());

function openMenus(): Promise<number> {
  // It counts at once and doesn't wait. Callers first wait for something that shows that the menu
  // has had its time to open or close.
  return journey.page.$$eval('[role=menu]', (menus) => menus.length);
}

it('keeps a score of 0 that is being typed when a press elsewhere closes its menu', async () => {
  const { page } = journey;
  await page.locator('[title="Pick Context"]').click();
  await page.locator('::-p-aria(Trend day score out of 5)').click();
  // 0 is falsy in JavaScript, so a check for “nothing typed” could easily drop it. Nothing
  // confirms the entry here except the press elsewhere.
  await page.keyboard.type('0');
  await page.locator('[aria-label=Trades] b').click();
  await see(page, 'Trend day 0/5');
  expect(await openMenus()).toBe(0);
});

it('takes the number that follows Enter for a new one where each key counts', async () => {
  const { page } = journey;
  await ask(page, 'setTradeValue', { tradeId: 1, name: 'ATR', value: 7 });
  await page.reload();
  await press(page, 'All values');
  await page.locator('::-p-aria(ATR from)').click();
  // After Enter the 9 begins a new number: the filter has to read 9, not 59.
  for (const key of ['5', 'Enter', '9'] as const) await page.keyboard.press(key);
  await see(page, 'ATR ≥ 9');
  await press(page, 'Clear values');
  await page.keyboard.press('Escape');
});

it('gives the keyboard back to its button, also from a control that its own press has disabled', async () => {
  const { page } = journey;
  await press(page, 'Columns');
  // A changed column gives Reset something to do. Pressing Reset then disables it while it has the
  // focus, and Escape still has to lead back to the Columns button.
  await page.locator('[role=dialog] li input').click();
  await page.locator('[role=dialog] ::-p-text(Reset)').click();
  await page.locator('[role=dialog] button:disabled').wait();
  await page.keyboard.press('Escape');
  await page.locator('[aria-label=Columns]:focus').wait();
});

it('closes an open menu when a question comes up over it', async () => {
  const { page } = journey;
  const watched = join(journey.folder, 'lists');
  // The folder is empty when watching begins, so the question can only come from the list written
  // to it later.
  mkdirSync(watched);
  journey.choose.folder = watched;
  await ask(page, 'chooseAutoImportFolder');
  await ask(page, 'setAutoImportEnabled', true);
  await press(page, 'All time');
  // Nothing in the menu has the focus that the question will take.
  await page.evaluate(() => document.activeElement instanceof HTMLElement && document.activeElement.blur());
  expect(await openMenus()).toBe(1);

  writeFileSync(join(watched, 'Later.txt'), tradesListText(makeTrades(5)));
  await see(page, 'New Trades lists found');
  expect(await openMenus()).toBe(0);
  // The question would otherwise stand over the page in the tests that follow.
  await press(page, 'Skip');
});

it('stays open when a press in it falls beside its controls', async () => {
  const { page } = journey;
  await page.locator('[title="Pick Context"]').click();
  const menu = page.locator('[role=dialog][aria-label=Context]');
  // Its edge lies over a table row, which would take the focus.
  await pressAt(await menu.waitHandle(), 3, 3);
  await page.locator('[role=dialog][aria-label=Context]:focus').wait();
  await page.keyboard.press('Escape');
  await page.locator('[title="Pick Context"]:focus').wait();
});

it('closes with a press beside a dialog only the list that is open in it', async () => {
  const { page } = journey;
  await page.locator('[title^="Add a trade"]').click();
  await press(page, 'Add trade');
  const dialog = await page.locator('[role=dialog][aria-label="Add trade"]').waitHandle();
  const hasKeyboard = () => dialog.evaluate((element) => element.contains(document.activeElement));

  await press(page, 'Choose a day');
  const calendar = await page.locator('[role=dialog][aria-label="Choose a day"]').waitHandle();
  await pressAt(calendar, 3, 3);
  expect(await calendar.evaluate((element) => element.isConnected)).toBe(true);
  // 20 pixels left of the dialog: the first press there closes the calendar and leaves the dialog
  // open with the keyboard in it.
  await pressAt(dialog, -20, 20);
  expect(await calendar.evaluate((element) => element.isConnected)).toBe(false);
  expect(await hasKeyboard()).toBe(true);

  // The list that the browser shows under it may stay open when the symbol is complete.
  await page.locator('::-p-aria(Symbol[role="combobox"])').click();
  await page.keyboard.type('MES');
  // Nor does a further press throw away what was typed.
  for (let presses = 0; presses < 2; presses += 1) await pressAt(dialog, -20, 20);
  expect(await hasKeyboard()).toBe(true);

  await press(page, 'Cancel');
  await page.locator('[title^="Add a trade"]').click();
  await press(page, 'Add trade');
  // Nothing has been typed in this one, so a single press beside it is enough to close it.
  const untouched = await page.locator('[role=dialog][aria-label="Add trade"]').waitHandle();
  await pressAt(untouched, -20, 20);
  expect(await untouched.evaluate((element) => element.isConnected)).toBe(false);
});

/** Presses at a distance from the upper left corner of an element, whatever stands there. */
async function pressAt(element: ElementHandle, right: number, down: number): Promise<void> {
  // The distances may be negative: with the corner at 400, 300, the call with -20, 20 presses at
  // 380, 320, outside the element.
  const box = await element.boundingBox();
  if (!box) throw new Error('It is not shown');
  await journey.page.mouse.click(box.x + right, box.y + down);
}

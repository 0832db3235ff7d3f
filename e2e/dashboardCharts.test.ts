/*
 * Imports 30 generated trades once through the Data menu, then checks on the dashboard that a cell
 * of the hour and weekday chart opens its own trades, and that the ruin limit takes a fraction and
 * outlasts a restart. Both tests share one journey, so the first closes what it opened before the
 * second uses the page.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { type Journey, press, see, startJourney } from './journey';

const LIMIT = '[aria-label="Ruin limit in dollars"]';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  const { page, choose, folder } = journey;
  const list = join(folder, 'TradesList.txt');
  writeFileSync(list, tradesListText(makeTrades(30)));
  choose.files = [list];
  await press(page, 'Data');
  await press(page, 'Import Trades list… Sierra Chart .txt');
  await press(page, 'Done');
  await press(page, 'Dashboard');
});
afterAll(() => journey.end());

it('opens exactly the trades behind a cell, above the enlarged chart', async () => {
  const { page } = journey;
  await press(page, 'Expand Hour × weekday ($)');
  const cell = await page.locator('[role=dialog] td button').waitHandle();
  // A title with ": 3 trades, +$120.00 total" in it gives "3 trades" and "+$120.00". Without a
  // match both stay undefined, and the checks below fail.
  const [, trades, total] = /: (\d+ trades?), (\S+) total/.exec(await cell.evaluate(({ title }) => title)) ?? [];
  await cell.click();
  const opened = await page
    .locator('[aria-label^="Hour × weekday ($) "] header')
    .map((head) => head.textContent)
    .wait();
  expect(opened).toContain(trades);
  expect(opened).toContain(total);
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
});

it('simulates beside the page, and takes a limit below 1 while it is typed', async () => {
  const { page } = journey;
  await see(page, 'Median end');
  const field = await page.locator(LIMIT).waitHandle();
  // Three clicks mark the old limit, so the typing replaces it and passes through "0" and "0." on
  // its way.
  await field.click({ count: 3 });
  await field.type('0.5');
  await see(page, '100.0%');
  await journey.restart();
  const kept = await journey.page.locator(LIMIT).waitHandle();
  expect(await kept.evaluate((input) => ('value' in input ? input.value : ''))).toBe('0.5');
});

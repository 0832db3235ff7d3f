/*
 * Stores 60 trade pictures and two of a session day, then checks that the gallery loads them bit
 * by bit, finds them by their notes, and opens the trade or the session they belong to. The steps
 * of the single test build on each other: the note typed in the dialog is what the first search
 * looks for.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ask, type Journey, PICTURE, press, see, startJourney } from './journey';

const TRADES = 60;

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: TRADES });
  const { page, folder } = journey;
  const picture = join(folder, 'chart.png');
  writeFileSync(picture, PICTURE);
  for (let tradeId = 1; tradeId <= TRADES; tradeId++) await ask(page, 'addScreenshotFiles', { tradeId }, [picture]);
  await ask(page, 'addScreenshotFiles', { sessionDay: '2020-02-03' }, [picture, picture]);
  await ask(page, 'saveSessionNotes', '2020-02-03', 'Waited for the retest');
  await page.reload();
  await press(page, 'Gallery');
});
afterAll(() => journey.end());

it('loads the pictures near the view, and opens what they are of', async () => {
  const { page } = journey;
  const pictures = () => page.$$eval('main img', (all) => all.length);
  await page.locator('main img').wait();
  // Of the 62 stored pictures, fewer than 30 may be in the page at first.
  expect(await pictures()).toBeLessThan(TRADES / 2);

  // Not by a double click that was meant for what lies over them.
  await page.locator('[title^="Add a trade"]').click();
  await press(page, 'Add trade');
  await page.locator('[role=dialog] ::-p-text(Cancel)').click({ count: 2 });
  expect(await page.$('[role=dialog]')).toBeNull();
  await page.locator('main img[alt$=" chart"]').click({ count: 2 });
  await see(page, `1 of ${TRADES}`);
  await page.locator('[role=dialog] textarea').click();
  await page.keyboard.type('Held through the low');
  await press(page, 'Close');
  // The note reads "Held through the low": neither the case nor the order of the words may matter.
  await page.locator('::-p-aria(Search notes)').fill('LOW held');
  await expect.poll(pictures).toBe(1);

  await page.locator('::-p-aria(Search notes)').fill('retest');
  await page.locator('img[alt="Session screenshot, Monday, 3 February 2020"]').click();
  await page.locator('[aria-label="Session notes"]').wait();
});

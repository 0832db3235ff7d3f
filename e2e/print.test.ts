/*
 * Exports PDFs through the app's own controls and judges them by their number of pages. Each test
 * starts a journey with as many trades as it needs, sets the path to save to before it presses the
 * export, and waits for the message that names the file. Only then is the file read, as it may not
 * be complete earlier.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, expect, it } from 'vitest';
import { createCanvas } from '../bench/canvas';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
// The tests start their own journeys, so each is ended before the next one replaces the variable.
afterEach(() => journey.end());

/**
 * Counts page objects in the raw bytes. The word boundary keeps the page tree's "/Type /Pages" out
 * of the count, latin1 turns every byte into one character, and no match at all gives 0.
 */
function pagesOf(file: string): number {
  return readFileSync(file, 'latin1').match(/\/Type \/Page\b/g)?.length ?? 0;
}

it('saves the filtered trades as a report, and a day as a card that is shown first', async () => {
  journey = await startJourney({ trades: 6 });
  const { page, choose, folder, opened } = journey;
  const report = join(folder, 'report.pdf');
  choose.savePath = report;
  await press(page, 'Data');
  await press(page, 'Export PDF report 6 trades, as filtered');
  await see(page, `PDF saved: ${report}`);
  expect(pagesOf(report)).toBe(3);
  expect(opened).toEqual([report]);

  const card = join(folder, 'card.pdf');
  choose.savePath = card;
  await press(page, 'Data');
  await press(page, "Daily P&L PDF… One day's P&L as a card to share");
  await see(page, '1 trade on Monday, 11 January 2016');
  // Selecting everything first makes the typed date replace the one shown. No field is clicked, so
  // this relies on the date having the focus.
  await page.keyboard.down('Control');
  await page.keyboard.press('A');
  await page.keyboard.up('Control');
  await page.keyboard.type('2016-01-05');
  await see(page, '1 trade on Tuesday, 5 January 2016');
  const preview = await page.waitForSelector('iframe');
  const frame = await preview?.contentFrame();
  // The window's content policy keeps the card's own styles out of the preview.
  await frame?.waitForFunction(() => getComputedStyle(document.body).width === '520px');
  await press(page, 'Save PDF');
  await see(page, `PDF saved: ${card}`);
  expect(pagesOf(card)).toBe(1);
});

it('prints two wide screenshots of a trade on one page, below its figures', async () => {
  journey = await startJourney({ trades: 1 });
  const { page, choose, folder } = journey;
  const picture = join(folder, 'chart.png');
  writeFileSync(picture, createCanvas(1600, 900, ['0a0c11']).png());
  // The same file given twice makes two screenshots.
  await ask(page, 'addScreenshotFiles', { tradeId: 1 }, [picture, picture]);
  await page.reload();
  const report = join(folder, 'report.pdf');
  choose.savePath = report;
  await press(page, 'Data');
  await press(page, 'Export PDF report 1 trade, as filtered');
  await see(page, `PDF saved: ${report}`);
  // The first page has the figures of all trades.
  expect(pagesOf(report)).toBe(2);
});

it('saves a report whose text is handed over packed', async () => {
  journey = await startJourney({ trades: 150 });
  const { page, choose, folder } = journey;
  const report = join(folder, 'report.pdf');
  choose.savePath = report;
  await press(page, 'Data');
  await press(page, 'Export PDF report 150 trades, as filtered');
  await see(page, `PDF saved: ${report}`);
  // A lower bound is enough here, since the exact number depends on how the rows break across
  // pages.
  expect(pagesOf(report)).toBeGreaterThan(30);
});

/*
 * Runs one long scenario in a single app session, where each step builds on the one before. A
 * trade gets a screenshot and a price file that stops before its exit, so no chart may show. While
 * the trade stays open, the file is rewritten with later prices and the chart has to appear. A
 * sampler left running in the page meanwhile records where the notes stand.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { writePriceFile } from '../main/sierra/prices/testPriceFile';
import { ask, type Journey, PICTURE, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
});
afterAll(() => journey.end());

/**
 * The text carries no zone, so Date reads it as local time.
 */
const clock = (time: string) => `2026-06-09T${time}`;
const price = (time: string, value: number) => ({ time: new Date(clock(time)).getTime(), price: value });

it('adds to an open trade what Sierra Chart has written since, and moves nothing below', async () => {
  const { page, choose, folder } = journey;
  const exits = [{ time: clock('10:03:00'), price: 5010, quantity: 1 }];
  const entry = { account: 'Live', symbol: 'ESU6', entryTime: clock('10:00:00'), entryPrice: 5000 };
  const excursion = { grossPnl: null, maxOpenProfit: null, maxOpenLoss: null };
  const { id } = JSON.parse(await ask(page, 'addTrade', { ...entry, direction: 'long', exits, ...excursion }, null));
  const openTrade = async () => {
    await page.reload();
    await press(page, 'Trades');
    await page.locator('tr[data-trade-id]').click();
  };
  await openTrade();
  await see(page, 'to see this chart');

  const picture = join(folder, 'chart.png');
  writeFileSync(picture, PICTURE);
  await ask(page, 'addScreenshotFiles', { tradeId: id }, [picture]);
  const prices = join(folder, 'SierraChart', 'Data');
  mkdirSync(prices, { recursive: true });
  const priceFile = join(prices, 'ESU26-CME.scid');
  // The last price is at 10:02, a minute short of the exit at 10:03.
  const untilExit = [price('10:00:00', 5000), price('10:02:00', 5012)];
  writePriceFile(priceFile, untilExit);
  choose.folder = prices;
  await ask(page, 'chooseDataFolder');
  await openTrade();
  await see(page, 'ESU26-CME.scid has prices from');
  // A made-up line would be seen until the true one is drawn.
  expect(await page.$('[aria-label="Trade P&L chart"]')).toBeNull();
  // The handle keeps the set in the page, so later reads include what the frame loop has added
  // since.
  const notesTops = await page.evaluateHandle(async () => {
    // The window of the trade rises as it opens.
    await Promise.all(document.getAnimations().map(({ finished }) => finished));
    // A set holds one entry per distinct position, and undefined if the notes are ever gone.
    const tops = new Set<number | undefined>();
    const look = () => {
      tops.add(document.querySelector('[aria-label="Trade notes"]')?.getBoundingClientRect().top);
      requestAnimationFrame(look);
    };
    look();
    return tops;
  });

  writePriceFile(priceFile, [...untilExit, price('10:04:00', 5011), price('12:00:00', 5000)]);
  await ask(page, 'recomputeExcursions');
  await see(page, 'time cap reached');
  await page.waitForSelector('figure ::-p-text(From ESU26-CME.scid)', { visible: true });
  await page.locator('img[alt="Screenshot 1"]').wait();
  // One more frame lets the sampler measure the finished layout.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  // Exactly one number means that the notes neither moved nor vanished.
  expect(await notesTops.evaluate((tops) => [...tops])).toEqual([expect.any(Number)]);
  expect(await page.$$('[role=alert]')).toEqual([]);
});

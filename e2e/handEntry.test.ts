import { afterEach, beforeEach, it } from 'vitest';
import { type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeEach(async () => {
  journey = await startJourney();
  await press(journey.page, 'Trades');
});
afterEach(() => journey.end());

/** Types into the fields in the order in which the Tab key reaches them. */
async function fillIn(texts: readonly string[]): Promise<void> {
  for (const text of texts) {
    await journey.page.keyboard.type(text);
    await journey.page.keyboard.press('Tab');
  }
}

it('logs a trade by keyboard alone, and only once when its second half fails', async () => {
  const { page } = journey;
  await page.focus('::-p-aria(Quick actions: add a trade or customize the dashboard)');
  await page.keyboard.press('Enter');
  await page.locator('::-p-aria(Add trade)').wait();
  await page.keyboard.press('Enter');
  await see(page, 'Times are in your platform’s clock, like imported trades.');

  await fillIn(['Sim1', 'mesu6']);
  await page.keyboard.press('ArrowRight');
  // Side, date with its calendar, time, price, "Add exit"; then the exit's boxes.
  await fillIn(['', '', '', '9:30', '5000', '']);
  await fillIn(['2', '4996', '', '', '9:40']);
  await see(page, '2 @ 5,000.00 → 4,996.00');

  await page.evaluate(() => {
    const { fetch } = window;
    window.fetch = async (...request) => {
      if (request[0] !== '/bridge/trades:update-journal-fields') return fetch(...request);
      window.fetch = fetch;
      throw new Error('Not now');
    };
  });
  await page.keyboard.press('Enter');
  await see(page, "Couldn't save the trade. Please try again.");
  await page.keyboard.press('Enter');
  await page.waitForFunction(() => !document.querySelector('[role=dialog]'));
  await see(page, '1 trade');
  await see(page, '$40.00');
});

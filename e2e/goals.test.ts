/*
 * Makes, measures, edits and deletes goals in one journey that holds a single trade of today. The
 * tests have to run in their order, as each finds the goals the ones before it left: four, then
 * five with the long name, four after one deletion, two after the quick ones. `titles` reads the
 * names in the order of the page, so the comparisons with a whole list check order as well as
 * content.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { localDay } from '../shared/time/days';
import { DEFAULT_TRADING_DAY } from '../shared/time/tradingDay';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  // On Sundays a trade of today would count for the next week, while goals still show the last one.
  await ask(journey.page, 'setTradingDay', { ...DEFAULT_TRADING_DAY, sundayAsMonday: false });
  const day = localDay(new Date());
  // One ES contract from 5000 to 5010 makes 10 points, at $50 a point $500. The first test looks
  // for that as "+$500.00", though no profit is passed here.
  await ask(
    journey.page,
    'addTrade',
    {
      account: 'Live',
      symbol: 'ES',
      direction: 'long',
      entryTime: `${day}T10:00:00`,
      entryPrice: 5000,
      exits: [{ time: `${day}T10:05:00`, price: 5010, quantity: 1 }],
      grossPnl: null,
      maxOpenProfit: null,
      maxOpenLoss: null,
    },
    null,
  );
  await journey.page.reload();
  await press(journey.page, 'Goals');
});
afterAll(() => journey.end());

const TARGET = '[role=dialog] input[inputmode]';
const titles = () =>
  journey.page.$$eval('[aria-label="Active goals"] li b', (all) => all.map((one) => one.textContent));

it('makes goals and measures them', async () => {
  const { page } = journey;
  await see(page, 'No goals yet.');
  for (const label of ['Profit', 'Win rate', 'Trades', 'Payouts']) {
    await press(page, 'New goal');
    await page.locator(`[role=radiogroup] label ::-p-text(${label})`).click();
    await page.locator(TARGET).fill('5');
    await page.keyboard.press('Enter');
    // The next round presses a button of the page, so the dialog of this one has to be gone first.
    await page.waitForSelector('[role=dialog]', { hidden: true });
  }
  // The names differ from the labels chosen: "Trades" becomes "Max trades a day". Of the profit
  // goal only the end is checked.
  expect(await titles()).toEqual([expect.stringMatching(/P&L$/), 'Win rate', 'Max trades a day', 'Payouts']);
  await see(page, '+$500.00');
});

it('keeps a name that is one long word inside its card', async () => {
  const { page } = journey;
  await press(page, 'Add goal');
  await page.locator(TARGET).fill('5');
  await page.locator('[role=dialog] input[maxlength]').fill('x'.repeat(80));
  await page.keyboard.press('Enter');
  await page.waitForSelector('[role=dialog]', { hidden: true });
  // Content that sticks out sideways makes scrollWidth larger than clientWidth.
  const isWhole = (card: Element) => card.scrollWidth <= card.clientWidth;
  expect(await page.$eval('[aria-label="Active goals"] li:last-child', isWhole)).toBe(true);

  // The whole card is a button, also where its bar is.
  await (await page.$('[aria-label="Active goals"] li:last-child [role=progressbar]'))?.click();
  // Only a press that reached the card sets this mark. If the bar weren't found, nothing would be
  // clicked and the wait would time out.
  await page.waitForSelector('[aria-label="Active goals"] li:last-child[aria-current]');
});

it('shows on a touch screen what deletes a goal', async () => {
  const session = await journey.page.createCDPSession();
  await session.send('Emulation.setTouchEmulationEnabled', { enabled: true });
  // With this option a button of opacity 0 counts as hidden, not only one that isn't laid out.
  const areShown = (buttons: Element[]) => buttons.map((one) => one.checkVisibility({ opacityProperty: true }));
  expect(await journey.page.$$eval('[aria-label^="Delete goal"]', areShown)).toEqual(Array(5).fill(true));
  await session.detach();
});

it('refuses a target that could not be kept, and closes one thing at a time', async () => {
  const { page } = journey;
  await press(page, 'Add goal');
  // One more than the largest target allowed.
  await page.locator(TARGET).fill('1000000001');
  await see(page, 'The target can be at most 1,000,000,000.');
  expect(await page.$eval('[role=dialog] [type=submit]', (button) => button.matches(':disabled'))).toBe(true);
  // Beside the dialog, which holds what was typed.
  await page.mouse.click(5, 5);
  await press(page, 'Applies to All accounts');
  await page.keyboard.press('Escape');
  // Menu and dialog are counted together: two were open, and the first Escape may close only one.
  expect(await page.$$('[role=menu], [role=dialog]')).toHaveLength(1);
  await page.keyboard.press('Escape');
  expect(await page.$('[role=dialog]')).toBeNull();
});

it('deletes no other goal by another press on the spot', async () => {
  const { page } = journey;
  // Measured before the first click, since the button may be gone or moved by the second, which
  // has to hit the same spot.
  const place = await (await page.$('[aria-label="Delete goal Max trades a day"]'))?.clickablePoint();
  if (!place) throw new Error('The goal is not shown');
  for (let press = 0; press < 2; press += 1) await page.mouse.click(place.x, place.y);
  // The last test leaves the pointer where it is and still finds the deleted title in the list;
  // here it has to be gone.
  await page.mouse.move(0, 0);
  expect(await titles()).toEqual([expect.stringMatching(/P&L$/), 'Win rate', 'Payouts', 'x'.repeat(80)]);
});

it('keeps what was edited and deleted in quick succession', async () => {
  const { page } = journey;
  await press(page, 'Edit goal Win rate');
  await page.locator('[role=dialog] input[maxlength]').fill('Win often');
  await press(page, 'Save goal');
  // Clicks the third and fourth of the four goals in one go, without a pause after the save, so
  // the edit and two deletions overlap.
  await page.$$eval('[title="Delete goal"]', (buttons) => {
    for (const button of buttons.slice(2)) if (button instanceof HTMLElement) button.click();
  });
  const left = [expect.stringMatching(/P&L$/), 'Win often'];
  expect(await titles()).toEqual(left);
  // Waits until the stored goals are down to two as well; a restart before that could cut off a
  // change still on its way.
  await expect.poll(async () => JSON.parse(await ask(page, 'getGoals'))).toHaveLength(2);
  await journey.restart();
  // `titles` doesn't wait, and would give an empty list on a page that is still loading.
  await journey.page.waitForSelector('[aria-label="Active goals"] li');
  expect(await titles()).toEqual(left);
});

it('opens the trades of a day', async () => {
  const { page } = journey;
  await page.locator('[data-find="goals:days"] button:enabled').click();
  await page.waitForSelector('[role=dialog][aria-label^="Day "]');
});

it('shows nothing more of a deleted goal while its place is free', async () => {
  const { page } = journey;
  await page.keyboard.press('Escape');
  const [title = ''] = await titles();
  await page.locator('[aria-label^="Delete goal"]').click();
  // The title may stay in the document as long as it can't be seen, hence the check of visibility
  // instead of a search for the text.
  const isSeen = () =>
    page.$$eval(`main ::-p-text(${title})`, (all) =>
      all.some((one) => one.checkVisibility({ visibilityProperty: true })),
    );
  await expect.poll(isSeen).toBe(false);
  expect(await titles()).toContain(title);
});

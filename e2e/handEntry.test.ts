import { afterEach, beforeEach, expect, it } from 'vitest';
import { ask, type Journey, press, see, startJourney } from './journey';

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
  await ask(page, 'editAccount', { type: 'add', name: 'Sim1' });
  await page.focus('::-p-aria(Quick actions: add a trade or customize the dashboard)');
  await page.keyboard.press('Enter');
  await page.locator('::-p-aria(Add trade)').wait();
  await page.keyboard.press('Enter');
  await see(page, 'Times are in your platform’s clock, like imported trades.');

  const boxesWithList = () => page.$$eval('[role=dialog] input[list]', (boxes) => boxes.length);
  expect(await boxesWithList()).toBe(2);
  await fillIn(['Sim1', 'mesu6']);
  // Nothing is offered any more over the fields that follow.
  await expect.poll(boxesWithList).toBe(0);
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

it('takes a typed account for the proposed one, also after a double click', async () => {
  const { page } = journey;
  const exits = [{ quantity: 1, price: 5004, time: '2026-06-10T09:40:00' }];
  const entry = { direction: 'long', entryTime: '2026-06-10T09:30:00', entryPrice: 5000 } as const;
  const unknown = { grossPnl: null, maxOpenProfit: null, maxOpenLoss: null };
  await ask(page, 'addTrade', { account: 'Main', symbol: 'MES', ...entry, exits, ...unknown }, null);
  await page.reload();
  await press(page, 'Quick actions: add a trade or customize the dashboard');
  await page.locator('::-p-aria(Add trade)').click({ count: 2 });
  const account = await page.waitForSelector('[role=dialog] input:focus');
  await page.keyboard.type('Apex 50k');
  expect(await account?.evaluate((box) => 'value' in box && box.value)).toBe('Apex 50k');
});

it('adds and removes one exit for a double click, not also the one that comes in its place', async () => {
  const { page } = journey;
  await press(page, 'Quick actions: add a trade or customize the dashboard');
  await press(page, 'Add trade');
  const quantities = '[role=dialog] [aria-label$=" quantity"]';
  for (let exit = 0; exit < 3; exit += 1) await page.locator('::-p-aria(Add exit)').click({ count: 2 });
  expect(await page.$$(quantities)).toHaveLength(4);
  await page.locator('[aria-label="Remove this exit"]').click({ count: 2 });
  expect(await page.$$(quantities)).toHaveLength(3);
});

it('leaves the caret of a symbol where a small letter is typed', async () => {
  const { page } = journey;
  await press(page, 'Quick actions: add a trade or customize the dashboard');
  await press(page, 'Add trade');
  await page.locator('::-p-aria(Symbol)').fill('ESU6');
  await page.keyboard.press('Home');
  for (let letter = 0; letter < 2; letter += 1) await page.keyboard.press('Delete');
  await page.keyboard.type('nq');
  expect(await page.$eval('::-p-aria(Symbol)', (box) => 'value' in box && box.value)).toBe('nqU6');
});

it('takes what is typed for what stood in a box, unless it was pressed before or a part is marked', async () => {
  const { page } = journey;
  await press(page, 'Quick actions: add a trade or customize the dashboard');
  await press(page, 'Add trade');
  const heading = page.locator('[role=dialog] h2');
  const box = (name: string) => page.locator(`[role=dialog] ::-p-aria(${name})`);
  const textOf = (name: string) =>
    page.$eval(`[role=dialog] ::-p-aria(${name})`, (field) => 'value' in field && field.value);
  const typeInto = async (name: string, text: string) => {
    await box(name).click();
    await page.keyboard.type(text);
    return textOf(name);
  };

  for (const text of ['3 Jun 2026', '12 Jun 2026']) {
    expect(await typeInto('Entry date', text)).toBe(text);
    await heading.click();
    // Left as it was: it is still selected when it is pressed next.
    await box('Entry date').click();
    await heading.click();
  }
  // The list under it closes with the last letter of a known symbol, and the month can still be added.
  expect(await typeInto('Symbol', 'mes')).toBe('mes');
  expect(await typeInto('Symbol', 'z6')).toBe('mesz6');
  // It gives the new box the keyboard.
  await press(page, 'Add exit');
  expect(await typeInto('Exit 2 quantity', '2')).toBe('2');
  // An input method kept its way down.
  await page.keyboard.up('Enter');
  expect(await typeInto('Exit 2 quantity', '2')).toBe('22');
  // Refused, it is typed again.
  await page.keyboard.press('Enter');
  expect(await typeInto('Exit 2 quantity', '2')).toBe('2');
  // What was typed since the keyboard came is mended, too.
  await page.keyboard.press('Tab');
  await page.keyboard.type('7');
  expect(await typeInto('Exit 2 price', '2')).toBe('27');
  // A press beside the dialog leaves it the keyboard.
  await page.mouse.click(2, 300);
  expect(await typeInto('Exit 2 price', '5')).toBe('5');

  const drag = async (name: string, from: number, to: number) => {
    const { x = 0, y = 0, height = 0 } = (await (await box(name).waitHandle()).boundingBox()) ?? {};
    await page.mouse.move(x + from, y + height / 2);
    await page.mouse.down();
    await page.mouse.move(x + to, y + height / 2, { steps: 5 });
    await page.mouse.up();
  };
  await drag('Entry date', 40, 1);
  await page.keyboard.press('Delete');
  expect(await textOf('Entry date')).toMatch(/^\D+2026$/);
  // The hand slips past the edge.
  await drag('Exit 1 quantity', 1, -2);
  await page.keyboard.type('3');
  expect(await textOf('Exit 1 quantity')).toBe('3');

  // The pressed box goes before the button is let go, and another comes in its place.
  await box('Exit 1 quantity').hover();
  await page.mouse.down();
  await page.$eval('[aria-label="Remove this exit"]', (bin) => bin instanceof HTMLElement && bin.click());
  await expect.poll(() => textOf('Exit 1 quantity')).toBe('2');
  await page.mouse.up();
  await page.keyboard.type('7');
  expect(await textOf('Exit 1 quantity')).toBe('2');
});

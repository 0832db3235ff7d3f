/*
 * Tries the simulator on twenty trades whose results can be worked out by hand, and compares the
 * amounts it shows. The trades are entered through ask and the page is reloaded, so that it starts
 * with them. The tests share one journey, and rules stay set from one to the next, which is why
 * most of them end with Reset or begin with it. figures reads the results as they stand, so a test
 * first waits for a text or an amount that belongs to the new run.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { testRules } from '../shared/prop/testAccount';
import { DEFAULT_RISK_SETTINGS } from '../shared/trades/risk';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  const { page } = journey;
  await ask(page, 'setRiskSettings', { ...DEFAULT_RISK_SETTINGS, defaultRisk: 100 });
  // Ten days on which the first trade makes $100 and the second loses $50.
  for (const day of ['03', '04', '05', '06', '07', '10', '11', '12', '13', '14']) {
    const date = `2025-03-${day}`;
    // One ES contract at $50 a point: 2 points up make $100, 1 point down loses $50. Ten days give
    // 10 × (100 - 50) = $500. The winner comes first, so a limit of one trade a day skips the
    // losers.
    await trade(`${date}T10:00`, 5002);
    await trade(`${date}T11:00`, 4999);
  }
  // Set before the reload, so that the page starts with this tab. The value is JSON, hence the
  // inner quotes.
  await page.evaluate(() => window.localStorage.setItem('ui.edgeTab', '"simulator"'));
  await page.reload();
  await press(page, 'Insights');
});
afterAll(() => journey.end());

/**
 * Enters a long trade of one contract that is closed after 30 seconds. The result is left null, so
 * it follows from the prices.
 */
async function trade(minute: string, exit: number): Promise<void> {
  const draft = {
    account: 'Live',
    symbol: 'ES',
    direction: 'long' as const,
    entryTime: `${minute}:00`,
    entryPrice: 5000,
    exits: [{ time: `${minute}:30`, price: exit, quantity: 1 }],
    grossPnl: null,
    maxOpenProfit: null,
    maxOpenLoss: null,
  };
  await ask(journey.page, 'addTrade', draft, 0);
}

const figures = () =>
  journey.page.$$eval('[data-guide=Results] dt + dd', (all) => all.map((figure) => figure.textContent));

it('follows each rule, and goes back to the trades as they were', async () => {
  const { page } = journey;
  await see(page, 'Median end');
  const asTraded = await figures();
  expect(asTraded[0]).toBe('$500.00');

  await page.locator('::-p-aria(At most)').fill('1');
  await see(page, 'The day rules skipped 10 trades.');
  await press(page, 'Fixed risk');
  await page.locator('::-p-aria(Risk per trade)').fill('250');
  // With one trade a day ten winners are left. Each made $100 on a risk of $100, so 1R, and 10 ×
  // $250 = $2,500.
  await see(page, '$2,500.00');

  await press(page, 'Reset');
  // The old figures stay until the run without rules is there, so the comparison waits for the
  // message to go.
  await page.waitForFunction(() => !document.body.textContent.includes('The day rules skipped'));
  expect(await figures()).toEqual(asTraded);
});

it('takes a number for a new one after a look at what the last has changed', async () => {
  const { page } = journey;
  await press(page, 'Fixed risk');
  const box = await page.waitForSelector('::-p-aria(Risk per trade)');
  const { x, y } = (await box?.clickablePoint()) ?? { x: 0, y: 0 };
  // The usual mouse calls take no time of their own, whereas a raw event can carry a timestamp. So
  // a click can come four seconds later without a wait.
  const session = await page.createCDPSession();
  const typeAfter = async (seconds: number, text: string) => {
    const timestamp = Date.now() / 1000 + seconds;
    for (const type of ['mousePressed', 'mouseReleased'] as const) {
      await session.send('Input.dispatchMouseEvent', { type, timestamp, x, y, button: 'left', clickCount: 1 });
    }
    await page.keyboard.type(text);
    return box?.evaluate((field) => 'value' in field && field.value);
  };
  expect(await typeAfter(0, '30')).toBe('30');
  // Soon after the first entry the 4 is added to the 30, which makes three characters. Where it
  // lands depends on the caret, so the length is checked and not the text. Four seconds later the
  // typed number replaces the old one.
  expect(await typeAfter(0, '4')).toHaveLength(3);
  expect(await typeAfter(4, '50')).toBe('50');
  await press(page, 'Reset');
});

it('plays a prop firm’s programme, and takes over the rules that a search finds', async () => {
  const { page } = journey;
  await press(page, 'Set up a prop firm');
  // The keyboard goes along, to a place among the rules.
  await page.locator('#sim-prop-rules:focus').wait();
  await press(page, 'Apply a prop firm’s rules');
  await see(page, 'Evaluations bought');

  await press(page, 'Find the best rules');
  await press(page, 'Use these rules in the simulator');
  // The usual risk, on the trades of which the first of a day always wins.
  await see(page, 'The day rules skipped 10 trades.');
  // Ten winners at $100 each, with the losers skipped.
  expect((await figures())[0]).toBe('$1,000.00');
});

it('says how many runs lose what the prop account of the trades has left', async () => {
  const { page } = journey;
  await ask(page, 'editAccount', { type: 'setProp', name: 'Live', rules: testRules({ drawdown: 100 }) });
  await page.reload();
  await press(page, 'Reset');
  // Wins of $100 and losses of $50: 61.8% of long runs ever lose $50, and 38.2% twice that.
  await see(page, 'lost the $100.00 this account has left');
  const shareAfter = async (words: string) => {
    const said = await page.$eval('[data-guide="Monte Carlo"] dd + dd', (line) => line.textContent);
    // Takes what stands between the words and the next percent sign. Without a match the result is
    // NaN, which passes no comparison, so the polling goes on.
    return Number(new RegExp(`${words} (.+?)%`).exec(said)?.[1]);
  };
  // Until the new runs are there, it speaks of those under the rules before the reset.
  await expect.poll(() => shareAfter('At least')).toBeCloseTo(38.2, -1);

  // A smaller size hardly ever loses it, which says nothing of the one that is traded.
  await press(page, 'Fixed risk');
  // A quarter of the size makes the loss $12.50, so $100 is eight steps away: 0.618 to the eighth
  // is about 2%.
  await page.locator('::-p-aria(Risk per trade)').fill('25');
  await expect.poll(() => shareAfter('At least')).toBeLessThan(10);
  await expect.poll(() => shareAfter('as traded')).toBeCloseTo(38.2, -1);
  await press(page, 'Reset');
});

it('skips one group for a double click', async () => {
  const { page } = journey;
  await page.locator('::-p-aria(Skip Friday)').click({ count: 2, delay: 100 });
  const chips = '[title^="Remove skip:"]';
  await page.locator(chips).wait();
  expect(await page.$$(chips)).toHaveLength(1);
});

it('takes only chosen groups on R too, though no trade has a risk', async () => {
  const { page } = journey;
  await ask(page, 'setRiskSettings', DEFAULT_RISK_SETTINGS);
  // Clears the saved rules, such as the skipped Friday, so that the reload starts without them.
  await page.evaluate(() => window.localStorage.removeItem('ui.edgeSimulator'));
  await page.reload();
  await press(page, 'Monday');
  // Of $500.00 over ten days, two of which are Mondays.
  await page.waitForFunction(() => document.querySelector('[data-guide=Results] dt + dd')?.textContent === '$100.00');
  await press(page, 'R');
  await see(page, 'The simulator works in money');
  expect((await figures())[0]).toBe('$100.00');
});

it('holds a fixed risk against the trades that have a risk, and lists them at that size', async () => {
  const { page } = journey;
  // The first trade made $100.00, so 2R.
  await ask(page, 'updateJournalFields', 1, { riskOverride: 50 });
  await page.reload();
  await press(page, 'Reset');
  await press(page, 'Fixed risk');
  await see(page, 'As traded $100.00');
  // At the usual risk, until another one is typed.
  expect((await figures())[0]).toBe('$100.00');
  // 2R at $200 each make $400.
  await page.locator('::-p-aria(Risk per trade)').fill('200');
  await page.waitForFunction(() => document.querySelector('[data-guide=Results] dt + dd')?.textContent === '$400.00');
  await press(page, 'Net profit: its trades');
  await page.locator('[role=dialog] tbody ::-p-text($400.00)').wait();
  await press(page, 'Close');
  await press(page, 'Reset');
});

it('leaves the keyboard where a breakdown is chosen for a combination', async () => {
  const { page } = journey;
  await page.locator('[aria-label="Choose what to filter by"]').fill('__combos');
  await press(page, '+ Add combination');
  // Works only if the keyboard is in the first breakdown and stays there after the first choice.
  // Were it lost, the second arrow would go elsewhere and the index would stop at 1.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ArrowDown');
  const chosen = () => page.$eval('select[aria-label="Breakdown 1"]', (list) => list.selectedIndex);
  await expect.poll(chosen).toBe(2);
  await press(page, 'Cancel');
});

it('works out both runs anew when a trade is corrected in their window', async () => {
  const { page } = journey;
  await page.locator('[aria-label="Balance as traded and simulated"]').click();
  await page.locator('[role=dialog] tbody td:nth-child(4)').click();
  await press(page, 'Edit trade');
  // The trade now makes 4 points, so $200 in place of $100.
  await page.locator('[aria-label="Exit 1 price"]').fill('5004');
  await page.keyboard.press('Enter');
  // Two points more than the $500.00 before.
  await page.locator('[role=dialog] header ::-p-text($600.00)').wait();
});

/*
 * Walks through the account settings of the running app: commission rates with their preview,
 * renaming, and adding accounts. The tests share one journey and stay on the page that the setup
 * opens, so they need their order. The first counts on the three trades and the $500.00 of the
 * setup, and the second leaves Live renamed to Main.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import type { TradeDraft } from '../shared/trades/draft';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  for (const day of ['02', '03', '04']) {
    // Entry and exit have the same price, so the trades neither win nor lose and the balance moves
    // by commissions alone.
    const draft: TradeDraft = {
      account: 'Live',
      symbol: 'ES',
      direction: 'long',
      entryTime: `2026-06-${day}T10:00:00`,
      entryPrice: 5000,
      exits: [{ time: `2026-06-${day}T10:05:00`, price: 5000, quantity: 1 }],
      grossPnl: null,
      maxOpenProfit: null,
      maxOpenLoss: null,
    };
    await ask(journey.page, 'addTrade', draft, null);
  }
  await ask(journey.page, 'editAccount', { type: 'setInitialBalance', name: 'Live', amount: 500 });
  // The trades and the balance were sent past the page's own forms, so the page is loaded anew
  // before its figures are read.
  await journey.page.reload();
  await press(journey.page, 'Settings');
  await press(journey.page, 'Accounts & commissions');
});
afterAll(() => journey.end());

/**
 * Replaces the text of the field with exactly this label and leaves the keyboard in it, which is
 * why callers can press Enter or Escape right after.
 */
async function fill(name: string, text: string): Promise<void> {
  await journey.page.locator(`[aria-label="${name}"]`).fill(text);
}

it('shows what a rate would change before it changes it, and the balance after it', async () => {
  const { page } = journey;
  await see(page, 'No rates set · 3 trades · balance $500.00');
  await page.locator('li:has([aria-label="Delete Live"]) [aria-expanded]').click();
  await fill('Round-turn rate for ES', '2');
  await page.keyboard.press('Enter');
  // By itself: none of the trades has a commission yet.
  await see(page, '3 trades change in Live: commissions $0.00 → $6.00');

  // Typed while the preview stands: it follows, so that nothing else is applied than what it says.
  await fill('Round-turn rate for ES', '20');
  await page.keyboard.press('Enter');
  await see(page, '3 trades change in Live: commissions $0.00 → $60.00');
  await press(page, 'Apply');
  await see(page, 'Updated 3 trades. A backup was saved first.');
  // Three round turns at $20 are $60, and 500 - 60 = 440.
  await see(page, '1 rate set · 3 trades · balance $440.00');
  // The balance was read anew, the rates still say the same.
  await see(page, 'Updated 3 trades. A backup was saved first.');
  await fill('Round-turn rate for ES', '30');
  await page.keyboard.press('Enter');
  // The message spoke of the rate before this one, so it has to go once another is entered.
  await page.waitForSelector('::-p-text(Updated 3 trades)', { hidden: true });
  // The trades have commissions by now, so this preview is asked for by its button.
  await press(page, 'Preview');
  await see(page, '3 trades change in Live: commissions $60.00 → $90.00');
  // This is the rate that was applied, so the trades already have what it would give them.
  await fill('Round-turn rate for ES', '20');
  await page.keyboard.press('Enter');
  await see(page, 'No trades would change.');
});

it('leaves an account its name when renaming it is called off', async () => {
  const { page } = journey;
  await press(page, 'Rename Live');
  await fill('Account name', 'Main');
  await page.keyboard.press('Escape');
  // The answer to a later change would show a name that had been saved.
  await press(page, 'Sim');
  await page.locator('[type=checkbox]:checked:not([role])').wait();
  // The button still carries the old name after the list was answered anew, which shows that
  // Escape saved nothing.
  await press(page, 'Rename Live');
  await fill('Account name', ' ');
  await page.keyboard.press('Enter');
  await see(page, 'Enter a name.');
  // The refused name has kept the keyboard, and is marked until it is another.
  await page.locator('[aria-label="Account name"][aria-invalid=true]:focus').wait();
  // Typed to wherever the keyboard is: fill would focus the field itself and so hide that the
  // focus was lost.
  await page.keyboard.type('Main');
  await page.locator('[aria-label="Account name"]:not([aria-invalid])').wait();
  await page.keyboard.press('Enter');
  await page.locator('[aria-label="Rename Main"]:focus').wait();
  expect(await page.$('[aria-label="Account name"]')).toBeNull();
});

it('keeps every account in its place while one is renamed, so that a press on another one is not lost', async () => {
  const { page } = journey;
  for (const name of ['Alpha', 'Bravo']) {
    await fill('New account', name);
    await page.keyboard.press('Enter');
    await page.locator(`[aria-label="Rename ${name}"]`).wait();
  }
  await press(page, 'Rename Alpha');
  await fill('Account name', 'Zulu');
  await page.locator('[aria-label="Rename Bravo"]').hover();
  await page.mouse.down();
  // Pressing the button takes the focus from the field, which saves the new name. The release
  // waits for that: had the list been sorted anew meanwhile, another button would lie under the
  // pointer and the click would be lost.
  await page.locator('[aria-label="Rename Zulu"]').wait();
  await page.mouse.up();
  const typedInto = page.locator('[aria-label="Account name"]:focus').map((field) => 'value' in field && field.value);
  expect(await typedInto.wait()).toBe('Bravo');

  await page.keyboard.press('Escape');
  await fill('New account', 'Charlie');
  await page.keyboard.press('Enter');
  await page.locator('[aria-label="Rename Charlie"]').wait();
  const buttons = await page.$$eval('[aria-label^="Rename "]', (all) => all.map(({ ariaLabel }) => ariaLabel));
  // By name Zulu would come after the other two; it keeps Alpha's place even when an account is
  // added.
  expect(buttons.slice(0, 3)).toEqual(['Rename Zulu', 'Rename Bravo', 'Rename Charlie']);
});

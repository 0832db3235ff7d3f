/*
 * Types into the forms for prop firm rules and presets the way a quick user would, and checks that
 * saving and reloading in between lose nothing. The tests run in order in one journey and leave
 * the settings open for each other: the account made a prop account first is later filled in from
 * the preset, whose form the last test goes on using.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  await ask(journey.page, 'editAccount', { type: 'add', name: 'Fund' });
  await press(journey.page, 'Settings');
  await press(journey.page, 'Accounts & commissions');
});
afterAll(() => journey.end());

async function fill(name: string, text: string): Promise<void> {
  await journey.page.locator(`::-p-aria([name="${name}"][role="textbox"])`).fill(text);
}

it('makes an account a funded one, and keeps what is typed while an edit is being saved', async () => {
  const { page } = journey;
  await press(page, 'Prop firm');
  await press(page, 'Fund is a prop firm account');
  await see(page, 'Prop firm · Apex 50K funded');
  await see(page, 'balance $50,000.00');

  await fill('Max drawdown', '2500');
  await page.keyboard.press('Tab');
  // Typed into whatever field Tab has led to, while the drawdown may still be on its way to being
  // saved.
  await page.keyboard.type('1');
  // The new threshold shows only once the accounts are loaded again.
  await page.locator('[title*="reaches $52,600.00"]').wait();
  // The digits must join the 1 to make 150: 50,000 + 2,500 + 150 = 52,650. A field reset by the
  // reload would lose the 1 and give 52,550.
  await page.keyboard.type('50');
  await page.keyboard.press('Enter');
  await page.locator('[title*="reaches $52,650.00"]').wait();
});

it("fills an account in from the trader's own preset", async () => {
  const { page } = journey;
  await press(page, 'New preset');
  const size = page.locator('::-p-aria([name="Account size"][role="spinbutton"])');
  await size.fill('');
  await size.click();
  // Typing takes the place of a number that the arrow keys have led to.
  await page.keyboard.press('ArrowUp');
  await page.keyboard.type('75000');
  await see(page, '$75,000 · $2,000 EOD');
  await page.keyboard.press('Tab');
  // A slip of the finger is no number: what was there comes back.
  await size.fill('2o00');
  await page.keyboard.press('Tab');
  expect(await size.map((box) => 'value' in box && box.value).wait()).toBe('75000');
  await page.locator('::-p-aria([name="Preset name"][role="textbox"])').click();
  await page.keyboard.type('Harbour Funding');
  await page.keyboard.press('Enter');
  // The open form shows the new name at once.
  const preset = await page.waitForSelector('optgroup > option ::-p-text(Harbour Funding)');
  // The option's value identifies the preset, and filling the select with it chooses that option.
  const id = await preset?.evaluate((option) => option.closest('option')?.value);
  await page.locator('select:has(optgroup)').fill(id ?? '');
  await see(page, 'Prop firm · Harbour 75K funded');
  await see(page, 'balance $75,000.00');
  expect(await ask(page, 'getCommissionSetup')).toContain('"firm":"Harbour Funding"');
  await fill('Preset name', 'Quay Capital');
  await page.keyboard.press('Enter');
  await see(page, 'Prop firm · Quay 75K funded');
  // Renaming the preset must reach the account filled in from it. The stored setup is polled,
  // since it may lag behind the page.
  await expect.poll(() => ask(page, 'getCommissionSetup')).toContain('"firm":"Quay Capital"');
});

it('keeps the typing on its own scaling step when a new profit moves the step, and removes one step alone', async () => {
  const { page } = journey;
  const add = page.locator('[aria-label="Prop firm presets"] ::-p-aria(New Contract Scaling)');
  await add.click();
  await page.locator('[aria-label="Profit for step 1"]').wait();
  await add.click();
  await page.locator('[aria-label="Profit for step 2"]').wait();
  // The sign and the comma are accepted, and 5000 is stored.
  await fill('Profit for step 1', '$5,000');
  await page.keyboard.press('Tab');
  // The step with 5,000 now sorts behind the one with 2,000, yet the 20 has to land in its
  // contracts and leave the other's 8 alone.
  await page.keyboard.type('20');
  await page.keyboard.press('Enter');
  await expect
    .poll(() => ask(page, 'getPropPresets'))
    .toContain('[{"profit":2000,"contracts":8},{"profit":5000,"contracts":20}]');
  // Step 1 is by now the one with 2,000, so the other must remain.
  await press(page, 'Remove step 1');
  await expect.poll(() => ask(page, 'getPropPresets')).toContain('[{"profit":5000,"contracts":20}]');
});

/*
 * Changes settings in the running app and checks that they outlast a restart, that a refused value
 * gives way to the stored one, and that a press hits what it was meant for while the page moves.
 * Most tests go the same way: open brings up a section, typeInto or a press changes something, and
 * seeValue waits for what the field then shows. They share one journey, so values carry over from
 * test to test. The last one compares the names on the page with the list that the search uses.
 */
import { tmpdir } from 'node:os';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { SETTINGS_SECTIONS } from '../renderer/settings/settingsSections';
import { inSelector, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  await press(journey.page, 'Settings');
});
afterAll(() => journey.end());

/** Opens a section and waits until its card stands. */
async function open(section: string, card = `.card[aria-label="${section}"]`): Promise<void> {
  await journey.page.locator(`nav ::-p-aria([name="${section}"][role="button"])`).click();
  await journey.page.locator(card).wait();
}

/**
 * Looks the field up anew at each call, and inside main, so that a control of the same name
 * elsewhere on the page isn't taken.
 */
function field(name: string) {
  return journey.page.locator(`main [aria-label="${name}"]`);
}

/** Waits until the field shows the value. */
async function seeValue(name: string, value: string): Promise<void> {
  // The function runs in the page, where the variables of this file don't exist, so the selector
  // and the value are passed in.
  await journey.page.waitForFunction(
    (selector, wanted) => {
      const shown = document.querySelector(selector);
      // A field that is missing or is neither input nor select counts as not there yet, and the
      // wait goes on.
      return (shown instanceof HTMLInputElement || shown instanceof HTMLSelectElement) && shown.value === wanted;
    },
    {},
    `main [aria-label="${name}"]`,
    value,
  );
}

/**
 * Enter ends the entry. What the field shows afterwards can differ from the text, as a value may
 * be refused or rounded, so callers check it with seeValue.
 */
async function typeInto(name: string, text: string): Promise<void> {
  await field(name).fill(text);
  await journey.page.keyboard.press('Enter');
}

it('keeps what is set through a restart, and shows the stored value again when the journal refuses a new one', async () => {
  await open('Appearance');
  await press(journey.page, 'Light');
  await open('Dates & calendar');
  // Minutes after midnight: 1080 / 60 = 18, so 18:00.
  await field('Trading day starts at').fill('1080');
  await press(journey.page, 'New York time');
  await see(journey.page, 'like the futures day');
  await press(journey.page, 'Edit London');
  await journey.page.locator('[aria-label="Start minutes"]').fill('35');
  await press(journey.page, 'Save');

  await open('Window');
  await press(journey.page, 'Always on top');
  await field('Spell-check language').fill('de-DE');

  await open('Risk');
  await typeInto('Default risk', '250');
  await see(journey.page, '= $250.00 a trade, whatever the size.');
  await typeInto('Default risk', '2,000,000');
  // The amount is refused, and the field goes back to the 250 stored before.
  await seeValue('Default risk', '250');
  // In one instant: the last still waits for its turn when the window closes.
  await journey.page.$$eval('main button, main input', (controls) => {
    for (const control of controls) {
      if (
        control instanceof HTMLElement &&
        /^(Always|Ticks|Show an estimated stop)$/.test(control.ariaLabel ?? control.textContent)
      )
        control.click();
    }
  });
  await journey.restart();
  await press(journey.page, 'Settings');
  await see(journey.page, '= $250.00 a trade, whatever the size.');
  await seeValue('Default risk', '250');
  expect(await journey.page.$eval('[aria-label="Show an estimated stop"]', (box) => box.ariaChecked)).toBe('false');
  const chosen = await journey.page.$$eval('main [role=radio][aria-checked=true]', (all) =>
    all.map((one) => one.textContent),
  );
  // In the order of the page. Net R was not touched here; the other two are the choices clicked
  // just before the window closed.
  expect(chosen).toEqual(['Net R', 'Always', 'Ticks']);
  expect(await journey.page.$eval('html', (root) => root.dataset.mode)).toBe('light');
  await open('Window');
  await seeValue('Spell-check language', 'de-DE');
  expect(await journey.page.$eval('[aria-label="Always on top"]', (box) => box.ariaChecked)).toBe('true');
  await open('Dates & calendar');
  await seeValue('Trading day starts at', '1080');
  // The name and the time stand in neighbouring elements, so their texts join without a space. The
  // hour is left open, and the 35 is the minute saved above.
  expect(await journey.page.$eval('main', (main) => main.textContent)).toMatch(/London\d\d:35 –/);
});

it('takes the folders and delays of the link with Sierra Chart, and shows them after a restart', async () => {
  await open('Import');
  journey.choose.folder = journey.folder;
  await press(journey.page, 'Choose folder…');
  await see(journey.page, journey.folder);
  journey.choose.folder = tmpdir();
  await press(journey.page, 'Add folder…');
  // A path can hold characters with a meaning in selectors, such as the backslash on Windows, so
  // it goes through inSelector first.
  await journey.page.locator(`::-p-aria(Stop using ${inSelector(tmpdir())})`).wait();

  await open('MFE / MAE');
  // One minute more than a day (24 × 60 = 1440) is refused, and the 60 from before comes back. The
  // 0 after it is a value of its own and not taken for an empty field.
  await typeInto('Post-exit time cap in minutes', '1441');
  await seeValue('Post-exit time cap in minutes', '60');
  await typeInto('Post-exit time cap in minutes', '0');
  await seeValue('Post-exit time cap in minutes', '0');

  await open('Automatic screenshots');
  await field('Take screenshots at').fill('firstLast');
  await typeInto('After exit', '2.25');
  // Rounded to one decimal: 2.25 becomes 2.3. The same value must come back after the restart.
  await seeValue('After exit', '2.3');

  await journey.restart();
  await press(journey.page, 'Settings');
  await seeValue('After exit', '2.3');
  await open('MFE / MAE');
  await seeValue('Post-exit time cap in minutes', '0');
  await open('Import');
  await see(journey.page, journey.folder);
  await press(journey.page, `Stop using ${tmpdir()}`);
  await journey.page.waitForFunction(() => document.querySelector('[title="Stop using this folder"]') === null);
});

it('keeps the later choice when the same is changed in two places at once', async () => {
  const { page } = journey;
  await open('Appearance');
  const topBar = await page.waitForSelector('[aria-label^="Switch to"]');
  const card = await page.waitForSelector('main ::-p-aria(Match Windows)');
  // Both clicks happen in one run of the script, so the second comes before any answer to the
  // first can arrive. The card is clicked last, so its choice has to win.
  await page.evaluate(
    (...places) => {
      for (const place of places) if (place instanceof HTMLElement) place.click();
    },
    topBar,
    card,
  );
  // Stored as JSON, hence the quotes inside the string.
  expect(await page.evaluate(() => localStorage.getItem('ui.colorMode'))).toBe('"system"');
});

it('lets one item of a list be picked alone when the words beside the switch are pressed', async () => {
  await open('Tags & checklists', '[title^="Only one item"]');
  await journey.page.locator('::-p-text(Single choice)').click();
  await journey.page.locator('[aria-label^="Single choice for "]:checked').wait();
});

it('ticks an item by the first press in its list', async () => {
  await open('Tags & checklists', '[aria-label="Strategies"] li');
  // The same handle serves both presses. If the first one replaced the box with a new element, the
  // second would have nothing to press.
  const tick = await journey.page.waitForSelector('[aria-label="Strategies"] [aria-label^="Select "]');
  const isTicked = () => tick?.evaluate((box) => box.matches(':checked'));
  await tick?.click();
  expect(await isTicked()).toBe(true);
  await tick?.click();
  expect(await isTicked()).toBe(false);
});

it('deletes no other item by another press on the spot', async () => {
  const { page } = journey;
  // Runs in the page: true when no button lies at that point.
  const isFree = (at: { x: number; y: number }) => !document.elementFromPoint(at.x, at.y)?.closest('button');
  const bin = await page.waitForSelector('[aria-label="Strategies"] li:first-child [title="Delete"]');
  const place = await bin?.clickablePoint();
  if (!place) throw new Error('No strategy is shown');
  const count = () => page.$$eval('[aria-label="Strategies"] li', (items) => items.length);
  const before = await count();
  // The hand slips out of the list and back.
  await page.mouse.move(place.x, place.y);
  await page.mouse.down();
  await page.mouse.move(0, 0);
  await page.mouse.move(place.x, place.y);
  await page.mouse.up();
  // The pointer still rests where the bin was. The item that moves up must not put its own bin
  // there, or one more press would delete it too.
  await page.waitForFunction(isFree, {}, place);
  await page.mouse.move(0, 0);
  await expect.poll(count).toBe(before - 1);
});

it('counts a press that ends an entry, though what is saved moves the pressed switch away', async () => {
  const { page } = journey;
  await open('Risk');
  // Where the help has one line with a risk, and two without.
  await page.setViewport({ width: 880, height: 1000 });
  const toggle = await page.waitForSelector('main ::-p-aria(Show an estimated stop[role="switch"])');
  const isOn = () => toggle?.evaluate((element) => element.matches(':checked, [aria-checked=true]'));
  const before = await isOn();
  // Starts from a stored risk, so that the help has its short form and emptying the field changes
  // the layout.
  await typeInto('Default risk', '250');
  await see(page, 'whatever the size');
  // Three clicks select the whole text, and Backspace then empties the field. There is no Enter,
  // so the entry is still open when the mouse goes down on the switch.
  await field('Default risk').click({ count: 3 });
  await page.keyboard.press('Backspace');
  const place = await toggle?.boundingBox();
  if (!place) throw new Error('The switch is not shown');
  await page.mouse.move(place.x + place.width / 2, place.y + place.height / 2);
  await page.mouse.down();
  await see(page, 'those trades have no R');
  // Proves that the switch has moved between press and release. If the layout stayed put, the test
  // would pass without showing anything.
  expect((await toggle?.boundingBox())?.y).not.toBe(place.y);
  // The hand shakes.
  await page.mouse.move(place.x + place.width / 2 + 5, place.y + place.height / 2 + 3);
  await page.mouse.up();
  expect(await isOn()).toBe(!before);
  await page.setViewport({ width: 1600, height: 1000 });
});

it('leads from the search to the setting and marks it', async () => {
  await field('Search settings').fill('weekends');
  await press(journey.page, 'Hide weekends in calendars and heatmap');
  await see(journey.page, 'Dates & calendar');
  // The row must be marked and have the keyboard as well.
  const marked = await journey.page.waitForSelector('[data-pointed]:focus');
  expect(await marked?.evaluate((row) => row.textContent)).toContain('Hide weekends');
});

/** Some of their settings come only with an account, a category, a kind of screenshot or something deleted. */
const SHOWN_IN_PART = ['Accounts & commissions', 'Tags & checklists', 'Automatic screenshots', 'Deleted'];

it('shows every setting under the name that the search knows, and none that it doesn’t know', async () => {
  for (const { label, description, settings } of SETTINGS_SECTIONS) {
    const isWhole = !SHOWN_IN_PART.includes(label);
    // Sections shown in part are ready once any setting or card title stands, as a card of the
    // section's own name can't be counted on.
    await open(label, isWhole ? `.card[aria-label="${label}"]` : '[data-setting-label], [data-card-title]');
    await see(journey.page, description);
    const shown = (selector: string) =>
      journey.page.$$eval(selector, (names) => names.map(({ textContent }) => textContent));
    // Two checks in opposite directions. With settings A and B and only A on the page, this one
    // passes, since nothing unknown is shown; the one below fails, since B is missing. It is left
    // out for sections that show only a part.
    expect(settings).toEqual(expect.arrayContaining(await shown('[data-setting-label]')));
    if (isWhole) {
      expect(await shown('[data-setting-label], [data-card-title]')).toEqual(expect.arrayContaining([...settings]));
    }
  }
});

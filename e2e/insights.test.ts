/*
 * Follows the insights page from two trades, where its sections say what they lack, to 400, where
 * it offers a plan. The tests share one journey and have to run in order: the second sets a
 * default risk and imports the 400 trades that the later ones use. Those that change the unit to R
 * go back to $ at their end. The last two work on the plan itself, first through the stored
 * choices, then through the buttons, and end in the simulator.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { DEFAULT_RISK_SETTINGS } from '../shared/trades/risk';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
});
afterAll(() => journey.end());

/**
 * The generated trades of a smaller count come again in a larger one and are known by then: 2 and
 * then 400 leave 400 in the journal, not 402.
 */
async function importTrades(count: number): Promise<void> {
  const list = join(journey.folder, `${count}.txt`);
  writeFileSync(list, tradesListText(makeTrades(count)));
  journey.choose.files = [list];
  await press(journey.page, 'Data');
  await press(journey.page, 'Import Trades list… Sierra Chart .txt');
  await press(journey.page, 'Done');
}

it('says what every section lacks while there are hardly any trades', async () => {
  const { page } = journey;
  await importTrades(2);
  await press(page, 'Insights');
  for (const text of [
    'Keep risk small',
    'Nothing in these trades stands out enough for a plan. They lost money',
    'Nothing stands out yet with 10+ trades.',
    'Needs 10+ trades',
    'No combination clearly wins more often yet.',
    'Needs at least 10 trades with a risk',
    'Needs trades with a risk (a stop, or a default risk).',
  ]) {
    await see(page, text);
  }
});

it('changes all sections at once to another unit, and says so while they are still in the one before', async () => {
  const { page } = journey;
  // Gives trades without a stop a risk too; without any risk there would be nothing to show in R.
  await ask(page, 'setRiskSettings', { ...DEFAULT_RISK_SETTINGS, defaultRisk: 100 });
  await importTrades(400);
  await press(page, 'Insights');
  await see(page, 'Better on');
  // Not awaited here: the loop ends only after R is pressed below, so waiting for it now would
  // block the test for good.
  const faults = page.evaluate(async () => {
    // One dollar sign among the texts is enough for "$". Everything else counts as "R", also a
    // section that is empty.
    const unitOf = (selector: string) => {
      const texts = [...document.querySelectorAll(selector)].map(({ textContent }) => textContent).join(' ');
      return texts.includes('$') ? '$' : 'R';
    };
    // A set, since the same fault may show in many frames in a row.
    const faults = new Set<string>();
    let isDone = false;
    while (!isDone) {
      // Looks once a frame, so that a state between the two units isn't missed, however soon it
      // passes.
      await new Promise(requestAnimationFrame);
      const chosen = document.querySelector('[role=toolbar] [role=radio][aria-checked=true]')?.textContent;
      const shown = ['main dl.band', 'section[aria-label^="Likely"] li', 'section[aria-label=Strongest] li'].map(
        unitOf,
      );
      const isTold = document.querySelector('main [aria-busy=true].outdated') !== null;
      if (new Set(shown).size > 1) faults.add(`several units at once: ${shown}`);
      // Numbers in the former unit are allowed for a while, but only if the page marks them as
      // outdated.
      if (chosen !== shown[0] && !isTold) faults.add(`untold: not ${chosen}`);
      isDone = chosen === 'R' && shown[0] === 'R';
    }
    return [...faults];
  });
  await press(page, 'R');
  expect(await faults).toEqual([]);
  await press(page, '$');
});

it('says so when a calculation beside the page stops, and tries once more at the next visit', async () => {
  const { page } = journey;
  await see(page, 'Better on');
  // A handle keeps the class itself in the page, to be put back later; a function can't be
  // returned as a plain value.
  const whole = await page.evaluateHandle(() => window.Worker);
  await page.evaluate(() => {
    // Every worker made from now on asks for a script that isn't there, so it ends in an error
    // instead of an answer.
    window.Worker = class extends Worker {
      constructor() {
        super('/missing.js');
      }
    };
  });
  // The change of unit is what calls for a new calculation, and thus for a worker.
  await press(page, 'R');
  await see(page, 'couldn’t be worked out');
  await page.evaluate((whole) => {
    window.Worker = whole;
  }, whole);
  await press(page, 'Trades');
  await press(page, 'Insights');
  await see(page, 'Better on');
  await press(page, '$');
});

it('finds a plan again once the groups that held it back are reset', async () => {
  const { page } = journey;
  await page.evaluate(() => {
    // Every trade is either long or short, so avoiding both leaves none to take.
    const planChoices = ['Long', 'Short'].map((key) => ({ dimension: 'side', key, choice: 'avoid' }));
    window.localStorage.setItem('ui.edgeInsights', JSON.stringify({ planChoices }));
  });
  // The choices were written past the page, which reads them when it loads.
  await page.reload();
  await see(page, 'No plan with the groups you set beats how you traded');
  await press(page, 'Reset to suggested');
  await see(page, 'Better on');
});

it('opens the trades behind the plan, keeps to what the trader sets, and takes the plan to the simulator', async () => {
  const { page } = journey;
  await page.locator('[title="Open the trades taken"]').click();
  await page.waitForSelector('[role=dialog][aria-label^="Net As traded: 400 trades"]');
  await page.keyboard.press('Escape');
  await page.waitForSelector('[role=dialog]', { hidden: true });

  const choice = 'section[aria-label=Weakest] li:last-child [title*="in the plan"]';
  expect(await page.$eval(choice, (button) => button.textContent)).toBe('Neutral');
  // A press leads from Neutral to Focus and from there to Avoid, so two are needed. The text is
  // read anew before each.
  while ((await page.$eval(choice, (button) => button.textContent)) !== 'Avoid') await page.click(choice);
  const name = await page.$eval('section[aria-label=Weakest] li:last-child b', (name) => name.textContent ?? '');
  // Takes the text of the whole block around the heading, so it holds the names listed beneath it.
  const skipped = () =>
    page.$$eval(
      'h3',
      (heads) => heads.find((head) => head.textContent?.startsWith('Avoid'))?.parentElement?.textContent,
    );
  await expect.poll(skipped).toContain(name);

  // It stays under the pointer, though each press takes it out of the list or brings it back.
  const place = await (
    await page.waitForSelector(`::-p-xpath(//h3[starts-with(., "Avoid")]/..//li[contains(., "${name}")]//p/button)`)
  )?.clickablePoint();
  if (!place) throw new Error('The group is not listed');
  for (const state of ['Neutral', 'Focus', 'Avoid']) {
    // The wait starts before the click, or a short calculation could be over before anyone looks.
    const isBusy = page.waitForSelector('main [aria-busy=true]');
    await page.mouse.click(place.x, place.y);
    await isBusy;
    await page.waitForSelector('main [aria-busy=false]');
    // The press was made in the list of avoided groups, but the state is read in the weakest ones:
    // both have to show the same choice.
    expect(await page.$eval(choice, (button) => button.textContent)).toBe(state);
  }

  await press(page, 'Simulate this plan');
  await page.waitForSelector('#edge-tab-simulator[aria-selected=true]');
  const settings = await page.evaluate(() => window.localStorage.getItem('ui.edgeSimulator'));
  // The round of presses ended on Avoid, so the group must be among those skipped. `skip` holds
  // lists under several keys; `flat` joins them, as it doesn't matter here under which one the
  // name stands.
  expect(Object.values(JSON.parse(settings ?? '{}').skip).flat()).toContain(name);
});

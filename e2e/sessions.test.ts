/*
 * Writes, steps, closes and deletes in the calendar's day window, and checks that notes, score and
 * pictures are neither lost nor brought back. One journey with ten trades serves the whole run,
 * and the tests build on each other: the note of the first is added to later, read again after
 * restarts and a refused request, and then deleted. openSession brings the window up, and textIn
 * reads its boxes. Most readings are polled, because the record of another day arrives some time
 * after the step.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { IPC_CHANNELS } from '../bridge/channels';
import { requestPath } from '../bridge/wire';
import { DEFAULT_RISK_SETTINGS } from '../shared/trades/risk';
import { MAX_SESSION_NOTES_LENGTH } from '../shared/trades/sessions';
import { ask, type Journey, PICTURE, press, see, startJourney } from './journey';

/** The starter lists' "Reviewed news". */
const REVIEWED_NEWS = 17;
const NOTES = '[aria-label="Session notes"]';
const SCORE = '[aria-label="Reviewed news score out of 5"]';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 10 });
  const { page } = journey;
  // Makes the item a gauge up to 5, which gives its box the name that SCORE looks for. It comes
  // before the calendar is opened, so the first session already has the box.
  await ask(page, 'editTags', { type: 'setGauge', tagId: REVIEWED_NEWS, gaugeMax: 5, lowerIsBetter: false });
  await press(page, 'Calendar');
});
afterAll(() => journey.end());

/** Opens the session of the first traded day that the calendar shows. */
async function openSession(): Promise<void> {
  const day = await journey.page.locator('[role=gridcell]:has([title="Show this day\'s trades"])').waitHandle();
  await day.press('Enter');
  // The box appears once the record has been read, so callers may type as soon as this returns.
  await journey.page.locator(NOTES).wait();
}

/**
 * Waits for the field and gives its current value. An element that has no value counts as empty
 * text.
 */
function textIn(selector: string): Promise<string> {
  return journey.page
    .locator(selector)
    .map((field) => ('value' in field ? String(field.value) : ''))
    .wait();
}

it('keeps what was written of a day when the trader steps on at once', async () => {
  const { page, choose, folder } = journey;
  await openSession();
  // Set before browse is pressed, as this is what the file dialog hands over.
  choose.files = [join(folder, 'chart.png')];
  writeFileSync(join(folder, 'chart.png'), PICTURE);

  await press(page, 'browse');
  await page.locator(SCORE).click();
  await page.keyboard.type('4');
  await page.locator(NOTES).click();
  await page.keyboard.type('Waited for the retest');
  await press(page, 'Bullish');
  // Steps on without waiting for a sign that the note was saved, so the step itself must not drop
  // what is pending.
  await page.keyboard.press('ArrowRight');
  // The next day's empty box proves that the step is through. Without this wait the old text could
  // still be showing, and the check after the way back would pass too early.
  await expect.poll(() => textIn(NOTES)).toBe('');
  await page.keyboard.press('ArrowLeft');
  await expect.poll(() => textIn(NOTES)).toBe('Waited for the retest');
  expect(await textIn(SCORE)).toBe('4');
  await page.locator('[aria-pressed=true] ::-p-text(Bullish)').wait();
  await see(page, '(1)');
});

it('takes a typed score for the one before when the box or its name is pressed', async () => {
  const { page } = journey;
  // The score is 4 from the test before. The first round must give 3 and not 43, the second 5 and
  // not 35. The click into the notes ends an entry, so that the next press on the score begins a
  // new one.
  for (const [place, score] of [
    [SCORE, '3'],
    ['[role=dialog] label ::-p-text(Reviewed news)', '5'],
  ] as const) {
    await page.locator(place).click();
    await page.keyboard.type(score);
    expect(await textIn(SCORE)).toBe(score);
    await page.locator(NOTES).click();
  }
});

it('takes back the question whether to delete a day when the trader steps on', async () => {
  const { page } = journey;
  await press(page, 'Delete session');
  await see(page, "Delete this day's notes");
  await press(page, 'Next day');
  await expect.poll(() => textIn(NOTES)).toBe('');
  await press(page, 'Previous day');
  // The note is still there on return, so stepping on didn't count as a yes to the question.
  await expect.poll(() => textIn(NOTES)).not.toBe('');
  expect(await page.$('[role=dialog] [role=alertdialog]')).toBeNull();
});

it('keeps a note whose window is closed in the middle of it, while the page has much to do', async () => {
  const { page } = journey;
  await page.locator(NOTES).click();
  await page.keyboard.type('. Then stopped');
  const isBusy = () =>
    new Promise<void>((resolve) => {
      const work = () => {
        // An empty loop that blocks the page for 1.5 seconds. The timer after it starts the next
        // round, so there are hardly any gaps in which a save could run.
        for (const end = Date.now() + 1500; Date.now() < end; );
        setTimeout(work);
      };
      // Right after a key the browser lets other work wait.
      setTimeout(() => {
        setTimeout(work);
        // Settled in the same task that queues the work, so evaluate gets its answer before the
        // first busy stretch begins.
        resolve();
      });
    });
  await page.evaluate(isBusy);
  await journey.restart();
  await openSession();
  await expect.poll(() => textIn(NOTES)).toContain('. Then stopped');
});

it('closes its window also while the page hangs, once the note is saved', async () => {
  const { page } = journey;
  await page.locator(NOTES).click();
  await page.keyboard.type('. For good');
  // Nothing on the page runs any more once the loop below has begun, so the note must be stored by
  // then.
  await see(page, 'Saved');
  await page.evaluate(() => {
    // The timer lets evaluate return first. A loop started directly would hold up the test itself.
    setTimeout(() => {
      for (;;);
    });
  });
  await journey.restart();
  await openSession();
});

it('takes as much text as can be stored, and says that the rest was left out', async () => {
  const { page } = journey;
  await press(page, 'Next day');
  await expect.poll(() => textIn(NOTES)).toBe('');
  await page.locator(NOTES).click();
  // Enters the text in one go instead of key by key. It is one character too long: of 100,001 the
  // first 100,000 fit.
  await page.keyboard.sendCharacter('x'.repeat(MAX_SESSION_NOTES_LENGTH + 1));
  await see(page, 'Saved · Full: 100,000 characters fit in here. Anything beyond was left out.');
  await press(page, 'Previous day');
  await expect.poll(() => textIn(NOTES)).toContain('. Then stopped');
  // Coming back to the day shows the stored text, not what was left standing in the box.
  await press(page, 'Next day');
  await expect.poll(async () => (await textIn(NOTES)).length).toBe(MAX_SESSION_NOTES_LENGTH);
  await press(page, 'Previous day');
});

it('offers no box to write in before the stored record could be read', async () => {
  const { page } = journey;
  await press(page, 'Next day');
  await page.evaluate((refused) => {
    const send = window.fetch;
    window.fetch = (...request) => {
      if (request[0] !== refused) return send(...request);
      // Puts the real fetch back before failing, so one request for a session is refused and Try
      // again gets through. Other requests pass untouched meanwhile.
      window.fetch = send;
      return Promise.reject(new Error('Refused once'));
    };
  }, requestPath(IPC_CHANNELS.getSession));
  await press(page, 'Previous day');
  await see(page, "couldn't be loaded");
  expect(await page.$(NOTES)).toBeNull();
  await press(page, 'Try again');
  await expect.poll(() => textIn(NOTES)).toContain('. Then stopped');
});

it('shows an empty record after it was deleted, typed note and all', async () => {
  const { page } = journey;
  await page.locator(NOTES).click();
  await page.keyboard.type('Too late');
  // Pressed right after typing, with the note perhaps not saved yet. A save that came after the
  // delete would bring the record back.
  await press(page, 'Delete session');
  await page.locator('[role=dialog] [role=alertdialog] button').click();
  await expect.poll(() => textIn(NOTES)).toBe('');
  await expect.poll(() => page.$('[aria-label="Delete session"]')).toBeNull();
});

it('says what the total of a day leaves out, since its curve ends with all trades', async () => {
  const { page } = journey;
  await ask(page, 'setRiskSettings', { ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 100_000 });
  // The setting was changed past the page, so the page is loaded anew to start with it. That
  // closes the day window too, which is why the session is opened again.
  await page.reload();
  await openSession();
  await page.locator('[role=dialog] ::-p-text(Without)').wait();
});

it("keeps a day's chart off the switch for its pictures in a small window", async () => {
  const { page } = journey;
  await press(page, 'browse');
  await page.setViewport({ width: 1100, height: 640 });
  const [chart, tiles] = await Promise.all(
    ['::-p-aria(Cumulative P&L chart)', '::-p-aria(Tiles)'].map(async (part) =>
      (await page.waitForSelector(`[role=dialog] ${part}`))?.boundingBox(),
    ),
  );
  if (!chart || !tiles) throw new Error('Not shown');
  // y grows downwards, so the chart's lower edge has to lie above the switch: a chart at 100 with
  // a height of 200 ends at 300, and the switch must begin below that.
  expect(chart.y + chart.height).toBeLessThan(tiles.y);
  await page.setViewport({ width: 1600, height: 1000 });
});

it('says in R why a day and its month have no result without a risk', async () => {
  const { page } = journey;
  // The choice of R stays after this test, so one added below would start with it.
  await page.locator('::-p-aria([name="R"][role="radio"])').click();
  await see(page, 'Nothing to draw');
  await see(page, 'In R a trade has a result once it has a risk');
});

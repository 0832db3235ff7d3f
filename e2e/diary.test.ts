/*
 * Writes a note for each of the 28 days of February 2026, then takes one session through search,
 * edit, deletion and restoring. The search stays filled in meanwhile, so the later steps see the
 * list narrowed to that session.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  const { page } = journey;
  for (let day = 1; day <= 28; day++) {
    await ask(page, 'saveSessionNotes', `2026-02-${String(day).padStart(2, '0')}`, `Plan ${day}`);
  }
  // Comes after the loop, which also writes this day, so that this text is the one to be found.
  await ask(page, 'saveSessionNotes', '2026-02-03', 'Waited for the retest');
  await press(page, 'Goals');
});
afterAll(() => journey.end());

function titles(): Promise<string[]> {
  return journey.page.$$eval('article b', (all) => all.map(({ textContent }) => textContent));
}

it('finds a session, opens it, and brings it back after it was deleted', async () => {
  const { page } = journey;
  await see(page, 'Saturday, 28 February 2026');
  // Case and order differ from the note, which has to match nonetheless.
  await page.locator('::-p-aria(Search the diary)').fill('RETEST waited');
  await expect.poll(titles).toEqual(['Tuesday, 3 February 2026']);

  await page.locator('::-p-aria([name="Tuesday, 3 February 2026"][role="button"])').click();
  await page.locator('[aria-label="Session notes"]').click();
  await page.keyboard.press('End');
  await page.keyboard.type(', then long');
  await press(page, 'Close');
  await see(page, 'Waited for the retest, then long');

  await press(page, 'Delete session');
  await press(page, 'Delete');
  // The one match is gone while the search still stands.
  await see(page, 'Nothing in this period matches');
  await press(page, 'Restore');
  await see(page, 'Waited for the retest, then long');
});

/*
 * Writes notes on trades in one running window and reads them back from the text box, through
 * stepping to another trade, undo, late answers, a restart and a database that refuses changes.
 * The tests share one journey and build on each other: the first trade's note grows from "Waited"
 * to "Waited for it!!?". A test therefore can't run alone or change places without changing the
 * texts expected after it. Refusals come from a trigger set in the journal's own database file.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { IPC_CHANNELS } from '../bridge/channels';
import { PUSH_RECEIVER, requestPath } from '../bridge/wire';
import { openDatabase } from '../main/store/database';
import { type Journey, press, see, startJourney, tell } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 3 });
  await press(journey.page, 'Trades');
  await openFirst();
});
afterAll(() => journey.end());

/**
 * The locator takes the first row that matches, and "1 of 3" confirms that the trade is open
 * before a test types.
 */
async function openFirst(): Promise<void> {
  await journey.page.locator('tr[data-trade-id] td:nth-child(3)').click();
  await see(journey.page, '1 of 3');
}

async function type(text: string): Promise<void> {
  await journey.page.locator('::-p-aria(Trade notes)').click();
  // The click lands somewhere inside the box and may put the caret within the text, so End moves
  // it behind the last character first.
  await journey.page.keyboard.press('End');
  await journey.page.keyboard.type(text);
}

function note(): Promise<string> {
  return journey.page.$eval('::-p-aria(Trade notes)', (box) => (box instanceof HTMLTextAreaElement ? box.value : ''));
}

function status(): Promise<string> {
  return journey.page.$eval('[role=dialog] textarea + [role=status]', (line) => line.textContent);
}

it('keeps a note with its trade when the trader steps on at once', async () => {
  const { page } = journey;
  await type('Waited');
  await press(page, 'Next trade');
  await see(page, '2 of 3');
  // The second trade has a note of its own: "Waited" must not have come along.
  expect(await note()).toBe('');
  // The arrow keys belong to the text while it is typed in, and Escape leaves the trade open.
  await type('ab');
  await page.keyboard.press('ArrowLeft');
  await page.keyboard.press('Escape');
  await page.keyboard.type('-');
  // The caret goes from behind "ab" to between the letters, so the dash makes "a-b".
  expect(await note()).toBe('a-b');
  await press(page, 'Previous trade');
  await see(page, '1 of 3');
  expect(await note()).toBe('Waited');
});

it('takes back a whole passage of a note at once, but not from another box', async () => {
  const { page } = journey;
  const undo = async () => {
    await page.keyboard.down('Control');
    await page.keyboard.press('z');
    await page.keyboard.up('Control');
  };
  await type(' for nothing');
  await press(page, 'Add value');
  // Without this wait Control+Z could still reach the note, and the test would prove nothing about
  // the other box.
  await page.locator('::-p-aria(Value name):focus').wait();
  await undo();
  expect(await note()).toBe('Waited for nothing');
  await page.keyboard.type('RSI');
  await page.locator('::-p-aria(Trade notes)').click();
  await undo();
  expect(await page.$eval('::-p-aria(Value name)', (box) => 'value' in box && box.value)).toBe('RSI');
  await press(page, 'Cancel');
  await page.locator('::-p-aria(Trade notes)').click();
  await undo();
  // The passage was typed key by key, yet no part of it stays. The later tests add to this
  // "Waited".
  expect(await note()).toBe('Waited');
});

it('adds a value whose both parts are typed when the trader steps on', async () => {
  const { page } = journey;
  await press(page, 'Add value');
  await page.locator('::-p-aria(Value name):focus').wait();
  await page.keyboard.type('RSI');
  await page.keyboard.press('Tab');
  await page.keyboard.type('63.4');
  // No button or Enter confirms the value. Stepping on is what adds it.
  await press(page, 'Next trade');
  await see(page, '2 of 3');
  await press(page, 'Previous trade');
  await page.locator('::-p-aria(RSI value)').wait();
});

it('keeps what is typed while answers are late and come in the wrong order', async () => {
  const { page } = journey;
  await page.evaluate((path) => {
    const { fetch } = window;
    let isFirst = true;
    window.fetch = async (...request) => {
      // Only the first request to this path is held. After it the replaced function just passes
      // calls on.
      const isHeld = isFirst && request[0] === path;
      if (isHeld) isFirst = false;
      // The request goes out at once and only its answer waits, so a later one can overtake it.
      const answer = await fetch(...request);
      if (isHeld) await new Promise((go) => window.addEventListener('go', go));
      return answer;
    };
  }, requestPath(IPC_CHANNELS.updateJournalFields));
  await type(' for');
  await expect.poll(status).toBe('Saving…');
  await type(' it');
  await expect.poll(status).toBe('Saved');
  // The answer to " for" arrives after the one to " it", and must not undo what was typed since.
  await page.evaluate(() => window.dispatchEvent(new Event('go')));
  await press(page, 'Next trade');
  await press(page, 'Previous trade');
  await see(page, '1 of 3');
  expect(await note()).toBe('Waited for it');
});

it('keeps a note when the window closes on the last key', async () => {
  // Nothing waits for "Saved" here, so the restart comes while the key may still be unsaved.
  await type('!');
  await journey.restart();
  await openFirst();
  expect(await note()).toBe('Waited for it!');
});

function notices(): Promise<(string | null)[]> {
  return journey.page.$$eval('[role=alert]', (alerts) => alerts.map((alert) => alert.textContent));
}

/** Lets no change of a trade be saved until the answer is called. */
function refuseChanges(): () => void {
  // A second connection to the same file is enough, because a trigger is stored in the database
  // and also stops the program's own updates. It stays until it is dropped, so the returned
  // function has to be called before changes can be saved again.
  const journal = openDatabase(join(journey.folder, 'data', 'kestrune.db'));
  journal.exec(`CREATE TRIGGER refuse BEFORE UPDATE ON trades BEGIN SELECT RAISE(ABORT, 'no room'); END`);
  return () => {
    journal.exec('DROP TRIGGER refuse');
    journal.close();
  };
}

it('names a full drive, and saves the note in its box once there is room', async () => {
  const { page } = journey;
  const acceptChanges = refuseChanges();
  await type('!');
  await expect.poll(status).toMatch(/^Couldn't save your notes/);
  // Told twice, the page must still show a single notice.
  for (const isFull of [true, true]) await tell(page, 'driveFull', isFull);
  await expect.poll(notices).toEqual(['The drive that holds your journal is full. Make room on it, then try again.']);
  // The trigger goes first, or saving again would be refused once more.
  acceptChanges();
  await tell(page, 'driveFull', false);
  await expect.poll(status).toBe('Saved');
  expect(await notices()).toEqual([]);
});

it('says once that a change couldn’t be saved, and the log tells why', async () => {
  const { page, folder } = journey;
  const acceptChanges = refuseChanges();
  await press(page, 'Bookmark this trade');
  await expect.poll(notices).toEqual(["That change couldn't be saved."]);
  await page.locator('[role=alert] ::-p-aria(Close)').click();

  // A note says so itself, as long as it stands there.
  await type('?');
  await expect.poll(status).toMatch(/^Couldn't save your notes/);
  expect(await notices()).toEqual([]);
  await press(page, 'Next trade');
  // With the box gone from sight its status line can't tell of the failure, so a notice does.
  await expect.poll(notices).toEqual(["That change couldn't be saved."]);

  acceptChanges();
  await press(page, 'Previous trade');
  await see(page, '1 of 3');
  expect(await note()).toBe('Waited for it!!?');
  // What the page gets wrong itself: this message can't be read.
  await page.evaluate((receiver) => void setTimeout(Reflect.get(window, receiver), 0, '', 'not JSON'), PUSH_RECEIVER);
  const log = () => readFileSync(join(folder, 'data', 'logs', 'kestrune.log'), 'utf8');
  await expect.poll(log).toMatch(/ERROR Screen: Uncaught: SyntaxError: .*\n +at /);
  // "no room" is the trigger's own text, so the log carries the database's reason, with a stack
  // below it.
  expect(log()).toMatch(/ERROR The request trades:update-journal-fields failed SqliteError: no room\n +at /);
});

/*
 * Brings Trades lists into the journal in two ways, by the import command and by a watched folder,
 * and checks what the page says and keeps in each case. A test writes its lists into the journey's
 * folder and names the file or folder in `choose` before the step that asks for it. Where
 * confirming is turned off, a watched list comes in by itself; otherwise a question opens and
 * waits for an answer. Every test starts a journey of its own, so the counts of trades begin at
 * zero.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { MAX_ANSWERED_PATHS } from '../shared/settings/autoImport';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeEach(async () => {
  journey = await startJourney();
  await press(journey.page, 'Trades');
});
afterEach(() => journey.end());

/** The figure beside a label of the dialog's list. */
function count(label: string): Promise<string | undefined> {
  // The callback runs in the page and can't see `label`, so it is handed over as `wanted`. A label
  // that isn't listed gives undefined.
  return journey.page.$$eval(
    '[role=dialog] dl > div',
    (rows, wanted) =>
      rows.find((row) => row.querySelector('dt')?.textContent === wanted)?.querySelector('dd')?.textContent,
    label,
  );
}

/**
 * The names come in document order, which the comparisons with a whole list rely on.
 */
function openDialogs(): Promise<(string | null)[]> {
  return journey.page.$$eval('[role=dialog]', (dialogs) => dialogs.map((dialog) => dialog.ariaLabel));
}

/**
 * Returns once the command is pressed, not when the import is done: callers wait for the outcome
 * themselves.
 */
async function importList(path: string): Promise<void> {
  journey.choose.files = [path];
  await press(journey.page, 'Data');
  await press(journey.page, 'Import Trades list… Sierra Chart .txt');
}

it('imports a Trades list, knows it again, and keeps the trades over a restart', async () => {
  const list = join(journey.folder, 'TradesList.txt');
  writeFileSync(list, tradesListText(makeTrades(40)));

  await importList(list);
  await see(journey.page, 'Import complete');
  expect([await count('New trades added'), await count('Already in your journal')]).toEqual(['40', '0']);
  await press(journey.page, 'Done');
  await see(journey.page, 'MNQ');

  // The same file again: the 40 trades that were new before must now count as known.
  await importList(list);
  await see(journey.page, 'Import complete');
  expect([await count('New trades added'), await count('Already in your journal')]).toEqual(['0', '40']);
  await press(journey.page, 'Done');

  await journey.restart();
  await see(journey.page, 'MNQ');
});

it('says why a broken list was refused and changes nothing', async () => {
  const list = join(journey.folder, 'TradesList.txt');
  // A text pattern replaces its first occurrence only. With one replacement for each side, the
  // list is broken whichever side its trades have.
  writeFileSync(list, tradesListText(makeTrades(3)).replace('Long', 'Sideways').replace('Short', 'Sideways'));
  await importList(list);
  await see(journey.page, 'Import failed');
  await press(journey.page, 'Done');
  await see(journey.page, 'No trades yet');
});

it('keeps the word on an unreadable list of the watched folder while a good one comes in', async () => {
  const { page, choose, folder } = journey;
  choose.folder = join(folder, 'lists');
  mkdirSync(choose.folder);
  writeFileSync(join(choose.folder, 'broken.txt'), tradesListText(makeTrades(3)).replace(/Long|Short/, 'Sideways'));
  await ask(page, 'chooseAutoImportFolder');
  // Otherwise the good list would wait for an answer instead of coming in by itself.
  await ask(page, 'setAutoImportConfirm', false);
  await ask(page, 'setAutoImportEnabled', true);
  await see(page, 'broken.txt: Line 2');
  writeFileSync(join(choose.folder, 'good.txt'), tradesListText(makeTrades(3)));
  await see(page, '3 new trades imported from good.txt.');
  // The word on the good list must neither replace the one on the broken list nor be an alert
  // itself.
  expect(await page.$$eval('[role=alert]', (alerts) => alerts.map((alert) => alert.textContent))).toEqual([
    expect.stringContaining('broken.txt: Line 2'),
  ]);

  // The next start has the same page open, and reads the list only after it.
  await press(page, 'Settings');
  await press(page, 'Import');
  await journey.restart();
  await see(journey.page, 'broken.txt: Line 2');
  // The open page tells of the list itself, so no alert has to repeat it.
  expect(await journey.page.$('[role=alert]')).toBeNull();
});

it('ends the error about a folder that has moved once the right one is chosen, and no other', async () => {
  const { page, choose, folder } = journey;
  // Neither folder is ever made, so both are missing when the watching is turned on.
  for (const gone of ['gone1', 'gone2']) {
    choose.folder = join(folder, gone);
    await ask(page, 'addAutoImportFolder');
  }
  choose.folder = join(folder, 'moved');
  await ask(page, 'chooseAutoImportFolder');
  await ask(page, 'setAutoImportEnabled', true);
  const countAlerts = () => page.$$eval('[role=alert]', ({ length }) => length);
  // Both alerts have to be there before the right folder is chosen. Otherwise the 1 awaited below
  // could be a count still on its way up to 2.
  await expect.poll(countAlerts).toBe(2);
  choose.folder = join(folder, 'lists');
  mkdirSync(choose.folder);
  await ask(page, 'chooseAutoImportFolder');
  await expect.poll(countAlerts).toBe(1);
  await press(page, 'Close');
  await expect.poll(countAlerts).toBe(0);
  await press(page, 'Settings');
  await press(page, 'Import');
  // Closing the alert only takes the message away: the settings still tell of the folder that is
  // missing.
  await see(page, 'If you no longer use it');
});

it('imports by the browser’s own dialog where Windows refuses its own, and says so of the others', async () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { page, choose, folder } = journey;
  choose.refused = true;
  // The dash isn't an ASCII character, so the way through the browser has to cope with such a name
  // too.
  const list = join(folder, 'Trades – May.txt');
  writeFileSync(list, tradesListText(makeTrades(3)));
  // The wait has to begin before the press, or the file chooser could open unnoticed.
  const [chooser] = await Promise.all([page.waitForFileChooser(), importList(list)]);
  expect(chooser.isMultiple()).toBe(false);
  await chooser.accept([list]);
  await see(page, 'Import complete');
  await press(page, 'Done');

  await press(page, 'Data');
  // The export has no dialog of the browser to fall back on here, so it has to say what happened.
  await press(page, 'Export CSV 3 trades, as filtered');
  await see(page, "Windows didn't show the dialog.");
  report.mockRestore();
});

it('asks about a list saved in the watched folder over an open guide, imports it and says so', async () => {
  const watched = join(journey.folder, 'lists');
  // Made before it is chosen and while still empty, so that the list written later arrives in a
  // folder already watched.
  mkdirSync(watched);
  journey.choose.folder = watched;
  await ask(journey.page, 'chooseAutoImportFolder');
  await ask(journey.page, 'setAutoImportEnabled', true);
  await press(journey.page, 'Help');
  await press(journey.page, 'Import automatically');

  writeFileSync(join(watched, 'TradesList.txt'), tradesListText(makeTrades(3)));
  await see(journey.page, 'New Trades lists found');
  // The question wants an answer, and the guide is not on top.
  await journey.page.keyboard.press('Escape');
  // Escape closed neither: not the question, and not the guide beneath it either.
  expect(await openDialogs()).toEqual(['Import automatically', 'New Trades lists found']);
  await press(journey.page, 'Import selected (3 trades)');
  await see(journey.page, '3 new trades imported from TradesList.txt.');
  expect(await openDialogs()).toEqual(['Import automatically']);

  // With the question answered, the guide is on top again and Escape closes it.
  await journey.page.keyboard.press('Escape');
  expect(await openDialogs()).toEqual([]);
  await see(journey.page, '3 trades');
  // A menu opened afterwards must still close by Escape, so nothing of the two dialogs may go on
  // catching the key.
  await press(journey.page, 'Columns');
  await journey.page.locator('::-p-aria(Columns to show)').wait();
  await journey.page.keyboard.press('Escape');
  expect(await journey.page.$('[role=menu]')).toBeNull();
});

it('asks about a new list only when the note is left and nothing is being pressed, and takes no key for an answer', async () => {
  const { page } = journey;
  const watched = join(journey.folder, 'lists');
  mkdirSync(watched);
  // The first trade is imported by hand and the watched list holds all four, so three of them are
  // new.
  const trades = makeTrades(4);
  writeFileSync(join(journey.folder, 'TradesList.txt'), tradesListText(trades.slice(0, 1)));
  await importList(join(journey.folder, 'TradesList.txt'));
  await press(page, 'Done');
  await page.locator('tr[data-trade-id] td:nth-child(3)').click();
  await page.locator('::-p-aria(Trade notes)').click();

  journey.choose.folder = watched;
  await ask(page, 'chooseAutoImportFolder');
  await ask(page, 'setAutoImportEnabled', true);
  writeFileSync(join(watched, 'TradesList.txt'), tradesListText(trades));
  await page.keyboard.type('Waited');
  // Only once the list is known to be waiting does it mean anything that the question isn't shown.
  await expect.poll(() => ask(page, 'getPendingImports')).toContain('"newTrades":3');
  // A thought, with the text box at hand.
  await expect(page.locator('::-p-text(New Trades lists found)').setTimeout(1000).wait()).rejects.toThrow();
  await page.keyboard.type(' for the pullback');
  // A slow press leaves the text box long before it ends.
  await page.locator('::-p-aria(Breakout)').click({ delay: 600 });
  // Shows that the slow press took effect and wasn't lost to the question opening in the middle of
  // it.
  await page.locator('[role=dialog] [aria-pressed=true]').wait();

  await see(page, 'New Trades lists found');
  // Space and Enter would press a button that has the keyboard, and Escape would close a dialog.
  // After all three, the question must be open and its trades still pending.
  for (const key of ['Space', 'Enter', 'Escape'] as const) await page.keyboard.press(key);
  expect(await openDialogs()).toContain('New Trades lists found');
  expect(await ask(page, 'getPendingImports')).toContain('"newTrades":3');
  await press(page, 'Import selected (3 trades)');
  await see(page, '3 new trades imported from TradesList.txt.');
  const note = await page.$eval('::-p-aria(Trade notes)', (box) => 'value' in box && box.value);
  // The exact text also shows that neither the question nor the keys pressed at it left anything
  // in the note.
  expect(note).toBe('Waited for the pullback');
});

it('takes the answer to more lists than fit into one request', async () => {
  const watched = join(journey.folder, 'lists');
  mkdirSync(watched);
  // One file for each trade, named by its index, makes one path more than a single request may
  // carry.
  for (const [index, trade] of makeTrades(MAX_ANSWERED_PATHS + 1).entries()) {
    writeFileSync(join(watched, `${index}.txt`), tradesListText([trade]));
  }
  journey.choose.folder = watched;
  await ask(journey.page, 'chooseAutoImportFolder');
  await ask(journey.page, 'setAutoImportEnabled', true);
  // The 501 is MAX_ANSWERED_PATHS + 1, written out: this text has to follow when that limit
  // changes.
  await see(journey.page, 'Import selected (501 trades)');
  await press(journey.page, 'Skip');
  await journey.page.waitForFunction(() => document.querySelector('[role=dialog]') === null);
});

it('keeps an edit that is answered while a list read earlier is still on its way', async () => {
  const { page } = journey;
  // A list of two trades contains the one of a list of one, so the second import ends at "2
  // trades", not three.
  const imported = async (file: string, trades: number) => {
    writeFileSync(join(journey.folder, file), tradesListText(makeTrades(trades)));
    await importList(join(journey.folder, file));
    await press(page, 'Done');
  };
  await imported('first.txt', 1);
  await see(page, '1 trade');

  await page.evaluate(() => {
    const { fetch } = window;
    // The answer is fetched first and held back afterwards, so it shows the trades as they were
    // before the bookmark. Other requests pass at once, among them the one that saves the
    // bookmark.
    window.fetch = async (...request) => {
      const answer = await fetch(...request);
      if (request[0] !== '/bridge/trades:list') return answer;
      // The page asks once more for what was edited meanwhile: that answer isn't held up.
      window.fetch = fetch;
      await new Promise((go) => window.addEventListener('go', go));
      return answer;
    };
  });
  await imported('second.txt', 2);
  await press(page, 'Bookmark this trade');
  // The edit has to be shown before the old answer is let go, or the order this test is about
  // wouldn't come up.
  await page.locator('::-p-aria(Remove bookmark)').wait();
  await page.evaluate(() => window.dispatchEvent(new Event('go')));
  // Tells that the list has arrived. Only then does the next line show that the bookmark outlived
  // it.
  await see(page, '2 trades');
  await page.locator('::-p-aria(Remove bookmark)').wait();
});

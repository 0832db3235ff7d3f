/*
 * Drives the running program through its settings on tags, deleted things and backups, and checks
 * that nothing is lost without a question. One journal of 5 trades, begun before the first test,
 * serves all the tests, so they depend on their order: each leaves the trades as the next one
 * expects them, and the last leaves a journal whose trades can't be read. Changes go in through
 * the page's controls or, to save steps, straight to the back end with `ask`; what comes of them
 * is then read from the page.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import BetterSqlite3 from 'better-sqlite3';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ask, inSelector, type Journey, PICTURE, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ trades: 5 });
  const { page, folder } = journey;
  writeFileSync(join(folder, 'chart.png'), PICTURE);
  await press(page, 'Trades');
  await see(page, '5 trades');
});
afterAll(() => journey.end());

/** Comes from another page, so that the section shows the journal as it is now. */
async function openSection(label: string): Promise<void> {
  // A section that is already open might keep showing what it read before `ask` changed the
  // journal. Going to the trades first makes it open anew.
  await press(journey.page, 'Trades');
  await press(journey.page, 'Settings');
  // The role and the `nav` around it keep a heading or text of the same name from being pressed
  // instead.
  await journey.page.locator(`nav ::-p-aria([name="${label}"][role="button"])`).click();
}

async function addStrategy(name: string): Promise<void> {
  await journey.page.locator('::-p-aria(New strategy)').fill(name);
  await journey.page.keyboard.press('Enter');
}

/** A button or text in one of the page's cards. */
function inCard(title: string, text: string) {
  // Cards share words such as “Restore”, so the title narrows the search to one of them. A part of
  // a text is enough for a match: “Restore” finds “Restore all” too.
  return journey.page.locator(`.card[aria-label="${title}"] ::-p-text(${text})`);
}

it('brings a deleted strategy back onto its trade, which shows it without a restart', async () => {
  const { page } = journey;
  await ask(page, 'setTradeTag', { tradeId: 1, tagId: 1, selected: true, score: null });
  await openSection('Tags & checklists');
  await press(page, 'Delete Trend following');
  await see(page, '“Trend following” is on 1 trade.');
  // The question may use the word “Delete” in its text as well; `:is(button)` leaves only the
  // button to match.
  await page.locator('[role=alertdialog] ::-p-text(Delete):is(button)').click();
  await addStrategy('breakout');
  await page.locator('[role=alert].error').wait();
  // A refused name stays in its field, so that it can be corrected and needn't be typed again.
  expect(await page.$eval('input[aria-label="New strategy"]', ({ value }) => value)).toBe('breakout');

  // The restart starts a new page, and the `page` taken above belongs to the program that has
  // ended. From here on `journey.page` has to be read again.
  await journey.restart();
  await openSection('Deleted');
  await inCard('Tags', 'Restore').click();
  await inCard('Tags', 'No deleted tags.').wait();
  await press(journey.page, 'Trades');
  await see(journey.page, 'Trend following');
});

it('puts a new strategy on no trade, also where the newest one was removed for good', async () => {
  const { page } = journey;
  await openSection('Tags & checklists');
  await addStrategy('Removed');
  await page.locator('::-p-aria(Select Removed)').wait();
  const [strategies] = JSON.parse(await ask(page, 'listTagGroups'));
  // The first group holds the strategies, and its last tag is the one just added. Trade 2 gets it,
  // so that there is a link that has to go along with the tag.
  await ask(page, 'setTradeTag', { tradeId: 2, tagId: strategies.tags.at(-1).id, selected: true, score: null });
  await page.reload();
  await press(page, 'Trades');
  await see(page, 'Removed');

  await openSection('Tags & checklists');
  await press(page, 'Delete Removed');
  await page.locator('[role=alertdialog] ::-p-text(Delete):is(button)').click();
  await openSection('Deleted');
  await inCard('Tags', 'Remove for good').click();
  await page.locator('[role=alertdialog] ::-p-text(Remove for good)').click();
  await inCard('Tags', 'No deleted tags.').wait();
  await openSection('Tags & checklists');
  await addStrategy('New');
  // SQLite can give the highest id out again once its row is gone. A link left behind on trade 2
  // would then point to “New”, though nobody put it there.
  await page.locator('::-p-aria(Select New)').wait();
  await press(page, 'Trades');
  // Once the filter offers it, the table knows its name as well.
  await press(page, 'All strategies');
  await page.locator('[role=menuitemcheckbox] ::-p-text(New)').wait();
  expect(
    await page.$$eval('[title="Change the strategy"]', (cells) => cells.map((cell) => cell.textContent)),
  ).not.toContain('New');
  await page.keyboard.press('Escape');
});

it('finds deleted trades and screenshots, and removes them for good only after a question', async () => {
  const { page, folder } = journey;
  // Trade 4 isn't among those deleted below, so its screenshot goes to the bin by itself and not
  // along with its trade.
  await ask(page, 'addScreenshotFiles', { tradeId: 4 }, [join(folder, 'chart.png')]);
  // The first screenshot of this journal has the id 1.
  await ask(page, 'deleteScreenshot', 1);
  await ask(page, 'deleteTrades', [1, 2, 3]);
  await openSection('Deleted');
  await inCard('Trades', 'Restore all').wait();
  await page.locator('::-p-aria(Search deleted trades)').fill('no such trade');
  await see(page, 'No deleted trades match “no such trade”.');
  await press(page, 'Clear search');

  // Asked under its own row: no other row comes under the pointer.
  const last = 'li[aria-posinset="3"]';
  await page.locator(`${last} ::-p-text(Remove for good)`).click();
  await page.locator(`${last} ::-p-text(Remove this trade for good)`).wait();
  await page.locator(`${last} [role=alertdialog] ::-p-text(Cancel)`).click();
  await inCard('Trades', 'Restore all').click();
  await inCard('Trades', 'No deleted trades.').wait();

  await inCard('Screenshots', 'Remove for good').click();
  await page.locator('[role=alertdialog] ::-p-text(Remove for good)').click();
  await inCard('Screenshots', 'No deleted screenshots.').wait();
  await press(page, 'Trades');
  // Trades 1 to 3 are back beside 4 and 5; the screenshot removed for good took no trade with it.
  await see(page, '5 trades');
});

it('keeps the bin as it is until a shorter wait is confirmed', async () => {
  const { page } = journey;
  await ask(page, 'deleteTrades', [5]);
  await openSection('Deleted');
  await press(page, 'Delete permanently after a set time');
  // Trade 5 was deleted a moment ago, so confirming 30 days doesn't touch it. 30 hours is a
  // shorter wait than 30 days and brings up a question of its own; called off, the unit goes back
  // to days.
  await see(page, 'everything deleted more than 30 days ago');
  await page.locator('[role=alertdialog] ::-p-text(Remove for good)').click();
  await page.locator('[aria-label="Unit"]').fill('hours');
  await see(page, 'everything deleted more than 30 hours ago');
  await page.locator('[role=alertdialog] ::-p-text(Cancel)').click();
  // `Element` has no `value` as a type, so the check with `in` comes first.
  expect(await page.$eval('[aria-label="Unit"]', (unit) => 'value' in unit && unit.value)).toBe('days');
  await inCard('Trades', 'Restore').click();
  await inCard('Trades', 'No deleted trades.').wait();
});

it('says that the account of a deleted trade has to come back first', async () => {
  const { page } = journey;
  await ask(page, 'deleteTrades', [5]);
  await openSection('Deleted');
  const cell = page.locator('.card[aria-label="Trades"] li .cut');
  // The account's name is read from the row of the deleted trade, so the test needn't know which
  // accounts the made trades have.
  const account = await cell.map(({ textContent }) => textContent ?? '').wait();
  await ask(page, 'editAccount', { type: 'delete', name: account });
  await inCard('Trades', 'Restore').click();
  await see(page, `The account ${account} is deleted. Restore it first, then its trades.`);
  // The account was deleted past the page, and opening the section once more brings its card up to
  // date.
  await openSection('Deleted');
  await inCard('Accounts', 'Restore').click();
  await inCard('Accounts', 'No deleted accounts.').wait();
  await inCard('Trades', 'Restore').click();
  await inCard('Trades', 'No deleted trades.').wait();
});

it('keeps both the backup folder and the number of backups, changed while the other is being stored', async () => {
  const { page, choose, folder } = journey;
  await openSection('Backup');
  await page.evaluate(() => {
    const { fetch } = window;
    // Each answer is held back for half a second, so the number is changed while the folder is
    // still being stored. The original `fetch` was taken out first, since the new one would
    // otherwise call itself. This lasts until the page is loaded again.
    window.fetch = async (...request) => {
      const answer = await fetch(...request);
      await new Promise((resolve) => setTimeout(resolve, 500));
      return answer;
    };
  });
  // The dialog's answer is read when it is asked for, so it has to be set before the press.
  choose.folder = join(folder, 'elsewhere');
  await press(page, 'Change…');
  await page.locator('::-p-aria(Backups to keep)').fill('3');
  await page.keyboard.press('Enter');
  await page.locator(`main ::-p-text(${inSelector(choose.folder)})`).wait();
  expect(JSON.parse(await ask(page, 'getBackupState'))).toMatchObject({ settings: { folder: choose.folder, keep: 3 } });
});

it('backs the journal up and brings it back while the program runs', async () => {
  const { page } = journey;
  await openSection('Backup');
  await page.locator('main ::-p-aria([name="Back up now"][role="button"])').click();
  await see(page, 'Backed up by you');
  // The backup holds 5 trades and the journal now only 3, so the count at the end tells which of
  // the two is in use.
  await ask(page, 'deleteTrades', [1, 2]);

  await page.locator('li ::-p-text(Restore)').click();
  await see(page, 'Replace your journal with the backup from');
  // Waiting begins before the press; a reload that came quickly would otherwise be missed.
  const reloaded = page.waitForNavigation();
  await page.locator('[role=alertdialog] ::-p-text(Restore)').click();
  await reloaded;
  await see(page, 'Your journal was restored from the backup of');
  await see(page, 'Saved before a restore');
  await press(page, 'Trades');
  await see(page, '5 trades');
});

it('leads to the backups when the journal holds what can’t be shown', async () => {
  const journal = new BetterSqlite3(join(journey.folder, 'data', 'kestrune.db'));
  // A blob stands where the name of a value should be text. `exec` returns the database, so it can
  // be closed in the same statement.
  journal.exec(`INSERT INTO trade_values (trade_id, name, value) VALUES (1, x'00', 1)`).close();
  await journey.restart();
  const { page } = journey;
  await see(page, 'Your journal can’t be shown');
  await page.locator('li ::-p-text(Restore)').click();
  const reloaded = page.waitForNavigation();
  await page.locator('[role=alertdialog] ::-p-text(Restore)').click();
  await reloaded;
  await press(page, 'Trades');
  // 5 trades less the 2 deleted in the test before: the backup taken here is the one saved just
  // before that restore.
  await see(page, '3 trades');
});

it('says that a newer Kestrune has used the journal when that is why its trades can’t be read', async () => {
  const journal = new BetterSqlite3(join(journey.folder, 'data', 'kestrune.db'));
  // The renamed column makes reading the trades fail, and the raised `user_version`, a number
  // SQLite keeps in the file for its program, gives the reason to show. No later test could use
  // this journal.
  journal.exec('ALTER TABLE trades RENAME COLUMN journal_note TO diary; PRAGMA user_version = 9999').close();
  await journey.restart();
  await press(journey.page, 'Trades');
  await see(journey.page, 'Install that version to see your trades');
});

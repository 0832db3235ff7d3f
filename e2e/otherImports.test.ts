/*
 * Brings trades in from another journal's JSON export, and screenshots from a folder, into a
 * journal that starts empty. The answers of the system's dialogs are set in `journey.choose`
 * before each import. The second test builds on the first: it needs the trade already added, the
 * folder of shots and the dialog that was left open.
 */
import { mkdirSync, renameSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ask, type Journey, PICTURE, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney();
  await press(journey.page, 'Trades');
});
afterAll(() => journey.end());

function isDisabled(name: string): Promise<boolean> {
  return journey.page.$eval(`::-p-aria([name="${name}"][role="button"])`, (button) => button.matches(':disabled'));
}

// The row of answers has the keyboard by then, and goes by the same words.
const DONE = '[name="Done"][role="button"]';

/**
 * The screenshot's name below repeats the symbol, the account and the opening time of this trade,
 * 20241105_093012 for 09:30:12 on 5 November 2024. Change one and the picture no longer finds its
 * trade.
 */
const TRADE = {
  is_closed: 1,
  direction: 'LONG',
  account: 'simA',
  symbol_raw: 'ESZ24.CME',
  open_datetime: '2024-11-05T09:30:12',
  close_datetime: '2024-11-05T09:40:00',
  entry_price: 5000,
  exit_price: 5002,
  qty: 3,
  pnl: 300,
};

/**
 * Each call writes over the same file, so only the last export can be chosen.
 */
function writeExport(...trades: object[]): string {
  const file = join(journey.folder, 'export.json');
  writeFileSync(file, JSON.stringify({ format: 'qvd-journal-export', trades }));
  return file;
}

it("brings in another journal's export and then a folder of screenshots for its trades", async () => {
  const { page, choose, folder } = journey;
  const shots = join(folder, 'shots');
  mkdirSync(shots);
  writeFileSync(join(shots, 'ESZ24.CME_acct-simA_20241105_093012_entry_screen1.png'), PICTURE);
  // This name has neither symbol nor time, so it is counted as the 1 file that doesn't follow the
  // pattern.
  writeFileSync(join(shots, 'holiday.png'), PICTURE);
  choose.files = [writeExport(TRADE)];
  await press(page, 'Data');
  await press(page, 'Import from another journal… Its JSON export, with screenshots');
  await see(page, '1 new trade will be added');
  // The key that chose the file imports nothing when it is pressed once more.
  await page.keyboard.press('Enter');
  await press(page, 'Import');
  await see(page, 'Added 1 trade.');
  await press(page, DONE);
  await see(page, '1 trade');

  choose.folder = shots;
  await press(page, 'Data');
  await press(page, 'Import screenshots from a folder… Attached to their trades by name');
  await see(page, '1 screenshot will be added to 1 trade.');
  await see(page, "1 file doesn't follow the screenshot name pattern");
  await press(page, 'Import');
  await see(page, 'Added 1 screenshot to 1 trade.');
  await press(page, DONE);
  await page.locator('tbody .lucide-camera').wait();

  await press(page, 'Data');
  // `choose.files` still names the same export. Its only trade is in the journal by now, which
  // leaves nothing to import.
  await press(page, 'Import from another journal… Its JSON export, with screenshots');
  await see(page, '1 trade is already in your journal');
  expect(await isDisabled('Import')).toBe(true);
});

it('shows the trades of an export also when their screenshots can’t be kept', async () => {
  const { page, choose, folder } = journey;
  // Closes the dialog with which the test before ended.
  await press(page, 'Cancel');
  choose.folder = join(folder, 'Pictures');
  await ask(page, 'chooseMediaFolder');
  // The folder for screenshots has been set and is now gone under that name, as with a drive that
  // was taken out.
  renameSync(choose.folder, join(folder, 'away'));

  // Another account makes it another trade, so it isn't taken for the one already there. The
  // export names its picture itself, so `holiday.png` needs no pattern here.
  choose.files = [writeExport({ ...TRADE, account: 'simB', screenshots: ['holiday.png'] })];
  choose.folder = join(folder, 'shots');
  await press(page, 'Data');
  await press(page, 'Import from another journal… Its JSON export, with screenshots');
  await press(page, 'Choose folder…');
  await see(page, '1 screenshot will be attached from:');
  await press(page, 'Import');
  await see(page, "The screenshots folder can't be found. Is its drive connected?");
  // The trade of simA and the new one of simB: the failed screenshot doesn't hold its trade back.
  await see(page, '2 trades');
});

/*
 * Goes through the setup wizard on a first start, again from Help, and while a backup is under
 * way, and then restores a damaged journal from its backup. The tests but the last share one
 * journey, so the trades and settings of the first run are there in the later ones. The last
 * starts its own, because it overwrites the database file. Choices are made through the page, and
 * what was stored is read back through ask, which answers in JSON.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { inBackupTurn } from '../main/host/backups/backupTurn';
import { ask, type Journey, press, see, startJourney } from './journey';

let journey: Journey;
beforeAll(async () => {
  journey = await startJourney({ firstStart: true });
});
afterAll(() => journey.end());

/**
 * Answers for this moment and doesn't wait, so it belongs after something that shows the page has
 * settled. Asking the body, which is there in any case, gives false instead of an error when no
 * step is shown.
 */
function isWizardOpen(): Promise<boolean> {
  return journey.page.$eval('body', (body) => body.querySelector('[aria-label^="Step "]') !== null);
}

it('leads a new trader from the empty journal to the first trades and a watched folder, once', async () => {
  const { page } = journey;
  const list = join(journey.folder, 'TradesList.txt');
  // The trades carry no commission of their own, so the rate entered in the wizard is the one that
  // matters.
  writeFileSync(list, tradesListText(makeTrades(3).map((trade) => ({ ...trade, commission: 0 }))));
  journey.choose.files = [list];

  await press(page, 'Get started');
  await press(page, 'The futures trading day');
  await press(page, 'Continue');
  await page.locator('::-p-aria(Round turn per contract \\($\\))').fill('1000');
  await see(page, 'Enter an amount like 1.24, or leave it empty.');
  // Zero is an answer and differs from an empty field: the summary has to name $0.00, and the
  // results must not be called before commissions.
  await page.locator('::-p-aria(Round turn per contract \\($\\))').fill('0');
  await page.keyboard.press('Enter');
  await press(page, 'Import Trades list…');
  await see(page, '3 trades imported from TradesList.txt.');
  await press(page, 'Continue');
  await see(page, journey.folder);
  await press(page, 'Continue');
  await see(page, 'the futures trading day (18:00 New York)');
  await see(page, '$0.00 per contract when a trade has none');
  await see(page, 'on, asking before each import');
  await press(page, 'Open Kestrune');
  // The broker charges nothing.
  await page.waitForFunction(() => /^(?!.*Before commissions).*Net P&L/s.test(document.body.textContent));

  await press(page, 'Trades');
  await see(page, '3 trades');
  expect(await isWizardOpen()).toBe(false);

  // The next list is found in the folder of the first.
  writeFileSync(join(journey.folder, 'Later.txt'), tradesListText(makeTrades(4)));
  await see(page, 'New Trades lists found');
  await press(page, 'Import selected (1 trade)');
  await see(page, '4 trades');

  await journey.restart();
  // Taken from the journey again, since the page from the top of the test belongs to the closed
  // window.
  await see(journey.page, '4 trades');
  expect(await isWizardOpen()).toBe(false);
  expect(JSON.parse(await ask(journey.page, 'getTradingDay'))).toMatchObject({
    startMinute: 1080,
    startZone: 'market',
  });
});

it('leaves the automatic import off where the trader has switched it off', async () => {
  const { page } = journey;
  await ask(page, 'setAutoImportEnabled', false);
  await press(page, 'Help');
  await press(page, 'Run setup again');
  // Continue on the import step must not switch on what the trader has switched off, and Skip for
  // now leaves without a list.
  for (const button of ['Get started', 'Continue', 'Continue', 'Skip for now', 'Continue']) await press(page, button);
  await see(page, 'off (Data → Import Trades list… any time)');
  await press(page, 'Open Kestrune');
  expect(JSON.parse(await ask(page, 'getAutoImport'))).toMatchObject({ settings: { enabled: false } });
});

it('opens again when asked for, and goes on Escape with what was saved so far', async () => {
  const { page } = journey;
  await press(page, 'Help');
  await press(page, 'Run setup again');
  await press(page, 'Get started');
  await press(page, 'By the date on your trades');
  await press(page, 'Continue');
  await see(page, 'Round turn per contract');
  // Two clicks go two steps back, from the commission over the trading day to the start.
  await page.locator('::-p-aria([name="Back"][role="button"])').click({ count: 2, delay: 50 });
  await see(page, 'Get started');
  // A click beside the wizard doesn't close it, unlike Escape below.
  await page.mouse.click(20, 500);
  expect(await isWizardOpen()).toBe(true);
  await page.keyboard.press('Escape');
  await page.waitForFunction(() => document.querySelector('[aria-label^="Step "]') === null);
  // The trading day was chosen before going back and closing, and is kept although the wizard
  // never reached its end.
  expect(JSON.parse(await ask(page, 'getTradingDay'))).toMatchObject({ startMinute: 0, startZone: 'platform' });
});

it('keeps nobody waiting for a backup that is being made', async () => {
  const { page } = journey;
  let endOtherWork = () => {};
  // Takes the backup turn with a promise that stays open until endOtherWork is called, so the
  // backup asked for below finds the turn taken.
  void inBackupTurn(
    () =>
      new Promise<void>((resolve) => {
        endOtherWork = resolve;
      }),
  );
  try {
    for (const place of ['Settings', 'Backup', 'Back up now', 'Help', 'Run setup again']) await press(page, place);
    await see(page, 'Get started');
    await page.keyboard.press('Escape');
    await page.waitForFunction(() => document.querySelector('[aria-label^="Step "]') === null);
  } finally {
    // Gives the turn back even if a check fails, so that the backup waiting behind it can go on.
    endOtherWork();
  }
});

it('leads a trader whose journal was damaged to its backup, with all that he wrote', async () => {
  const lost = await startJourney({ trades: 5 });
  try {
    await ask(lost.page, 'setDashboardNotes', 'Two years of notes');
    // Comes after the note, so that the note is part of the backup.
    await ask(lost.page, 'backUpNow');
    // The text takes the place of the database during the restart, so the new start meets a file
    // that it can't read.
    await lost.restart(() => writeFileSync(join(lost.folder, 'data', 'kestrune.db'), 'no database'));
    const { page } = lost;
    await see(page, 'Your journal was damaged and is kept as kestrune.db.damaged.');
    await see(page, 'This journal has no trades, but there is a backup with 5 trades.');
    // Asked for before the click. Afterwards the reload might already be over, and the wait would
    // run out.
    const reloaded = page.waitForNavigation();
    await page.locator('::-p-text(Restore the backup of)').click();
    await reloaded;
    await press(page, 'Trades');
    await see(page, '5 trades');
    expect(JSON.parse(await ask(page, 'getDashboardNotes'))).toBe('Two years of notes');
  } finally {
    await lost.end();
  }
});

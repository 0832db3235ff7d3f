/*
 * Times how long the overview of the prop accounts takes to appear after a press in the browser
 * page. One measurement works on a page that is already open; the other first deletes accounts
 * straight in the database, then starts the program on that data folder and visits the reports
 * twice.
 */
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { startKestrune } from '../main/host/startUp';
import { deleteAccount, listAccounts } from '../main/store/accounts/accounts';
import { openDatabase } from '../main/store/database';
import { timePress } from './timePress';
import type { Timing } from './timing';

const KEPT_TRADES = 37_000;
const OVERVIEW = '[aria-label="Prop accounts overview"]';

export async function timePropAccounts(page: Page): Promise<number> {
  // Only the press on the tab is timed; opening the reports and waiting for the tab come before
  // it.
  await page.locator('::-p-aria(Reports)').click();
  await page.locator('::-p-aria([name="Prop accounts"][role="tab"])').wait();
  return timePress(page, '[role=tab]', 'Prop accounts', OVERVIEW);
}

/** The page of the prop accounts, left open at its tab, after most of them were deleted. */
export async function timeKeptReports(dataFolder: string): Promise<Timing[]> {
  // Must come before the start: it opens the database itself and closes it again before the
  // program runs on the folder.
  const trades = deleteMostAccounts(dataFolder).toLocaleString('en');
  const running = await startKestrune({ dataFolder, headless: true });
  if (running === null) throw new Error('Another copy runs on the data folder');
  try {
    const { page } = running;
    const timeVisit = async () => {
      // Leaves the reports and waits for a table row, so that the timed press starts from a drawn
      // page.
      await page.locator('::-p-aria(Trades)').click();
      await page.locator('tbody tr').wait();
      return timePress(page, 'nav a, nav button', 'Reports', OVERVIEW);
    };
    const name = `prop accounts with ${trades} trades in kept reports, until drawn`;
    return [
      { name: `opening the ${name}`, ms: await timeVisit() },
      { name: 'opening them once more', ms: await timeVisit() },
    ];
  } finally {
    await running.close();
  }
}

/** Answers how many trades went with them. */
function deleteMostAccounts(dataFolder: string): number {
  const journal = openDatabase(join(dataFolder, 'kestrune.db'));
  let deleted = 0;
  for (const { name } of listAccounts(journal)) {
    // Whole accounts go until the sum reaches the limit, so it may overshoot: at 36,500 an account
    // of 800 still goes, which makes 37,300.
    if (deleted < KEPT_TRADES) deleted += deleteAccount(journal, name);
  }
  journal.close();
  return deleted;
}

/*
 * Times the store first and the whole program afterwards, on the same data folder. The trades are
 * imported twice and read back, and their rows are copied into an empty database as a measure for
 * the import. The journal is then closed before timeWindow starts the program on it, and
 * timeWindow closes that again before timeKeptReports gets the folder. The clicks in the window
 * build on each other, as each finds the filter the last one left.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { startKestrune } from '../main/host/startUp';
import { type AfterImport, importSierraFile } from '../main/sierra/tradesLists/importTradesList';
import { listAccounts, setAccountProp } from '../main/store/accounts/accounts';
import { type Journal, openDatabase } from '../main/store/database';
import { listTrades } from '../main/store/trades/trades';
import { inTransaction } from '../main/store/transaction';
import { customRules } from '../shared/prop/firmPresets';
import { timeKeptReports, timePropAccounts } from './propAccounts';
import { ACCOUNTS, addRecords, tenYearsOfTrades } from './tenYears';
import { timePress } from './timePress';
import { type Timing, timeOnce } from './timing';
import { tradesListText } from './tradesListText';

const NOTHING_AFTER: AfterImport = { freeFiles() {}, onAdded() {}, onChanged() {} };

/** Imports a large Trades list, reads it back and starts the program on it, all in a temporary folder. */
export async function benchJournal(): Promise<Timing[]> {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-bench-'));
  const data = join(folder, 'data');
  mkdirSync(data);
  try {
    const list = join(folder, 'TradesList.txt');
    writeFileSync(list, tradesListText(tenYearsOfTrades()));

    const journal = openDatabase(join(data, 'kestrune.db'));
    const imported = timeOnce('importing a Trades list', () => importSierraFile(journal, list, NOTHING_AFTER));
    // This time the journal already holds the trades of the list.
    const again = timeOnce('importing the same list again', () => importSierraFile(journal, list, NOTHING_AFTER));
    addRecords(journal);
    const read = timeOnce('reading all trades for the page', () => listTrades(journal));
    // Has to follow the import, as it copies the rows that the import stored.
    const bare = timeBareInserts(journal, join(folder, 'bare.db'));
    // Gives each account prop rules before the window starts, for the timing of the prop accounts
    // there.
    for (const { name } of listAccounts(journal)) {
      setAccountProp(journal, name, { ...customRules(50_000), drawdown: 2000, dailyLossLimit: 1000, maxContracts: 5 });
    }
    journal.close();

    // The ratio tells how much the import costs beyond plain writing: 900 ms against 300 ms of
    // bare inserts would give 3.
    const timings = [bare, { ...imported, ratio: imported.ms / bare.ms }, again, read];
    return [...timings, ...(await timeWindow(data)), ...(await timeKeptReports(data))];
  } finally {
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** The same rows into the same table of an empty journal, and nothing else. */
function timeBareInserts(from: Journal, path: string): Timing {
  // As raw arrays the values keep the order of the columns, which an INSERT without column names
  // relies on. Both databases come from openDatabase.
  const rows = from.prepare('SELECT * FROM trades').raw().all() as unknown[][];
  const journal = openDatabase(path);
  const timing = timeOnce('bare inserts of the same rows in one transaction', () => {
    // One placeholder for each column, counted on the first row: three columns give "?, ?, ?". The
    // source therefore needs at least one trade.
    const places = (rows[0] ?? []).map(() => '?').join(', ');
    const insert = journal.prepare(`INSERT INTO trades VALUES (${places})`);
    // Without a shared transaction SQLite would commit after each row, and the commits would
    // outweigh the inserts.
    inTransaction(journal, () => {
      for (const row of rows) insert.run(...row);
    });
  });
  journal.close();
  return timing;
}

/** The real program on the large journal, from its start to the answers of its table. */
async function timeWindow(dataFolder: string): Promise<Timing[]> {
  const start = performance.now();
  const running = await startKestrune({ dataFolder, headless: true });
  if (running === null) throw new Error('Another copy runs on the data folder');
  try {
    const { page } = running;
    await page.locator('::-p-aria(Trades)').click();
    // Both times count from the same start, so the time until the trades show includes this one.
    const usable = performance.now() - start;
    await page.locator('tbody tr').wait();
    const listed = performance.now() - start;
    // Opens the menu in which "Long only" is pressed below.
    await page.locator('::-p-aria(Long & short)').click();
    // The entries are awaited from top to bottom, so the sorting works on the table already
    // filtered to long trades.
    const table = [
      { name: 'start until the window takes a click', ms: usable },
      { name: 'start until it shows the trades', ms: listed },
      { name: 'filtering by side, until drawn', ms: await timePress(page, '[role=menuitemradio]', 'Long only') },
      { name: 'sorting by net P&L, until drawn', ms: await timePress(page, 'th button', 'Net P&L') },
      { name: `opening ${ACCOUNTS} prop accounts, until drawn`, ms: await timePropAccounts(page) },
    ];
    return [...table, ...(await timeDashboard(page))];
  } finally {
    await running.close();
  }
}

/** Once its charts have caught up with its figures. */
const DASHBOARD = 'main [aria-busy=false]';

async function timeDashboard(page: Page): Promise<Timing[]> {
  const open = {
    name: 'opening the dashboard, until drawn',
    ms: await timePress(page, 'nav a, nav button', 'Dashboard', DASHBOARD),
  };
  // Waits for this text before going on, so that its appearance does not fall into the next
  // timing.
  await page.locator('::-p-text(Median end)').wait();
  // The filter still stands at "Long only" from the table of trades, and its button bears that
  // name. The press that follows widens it to both sides, and that is what is timed.
  await page.locator('::-p-aria(Long only)').click();
  const all = await timePress(page, '[role=menuitemradio]', 'Long & short', DASHBOARD);
  return [open, { name: 'filtering the dashboard by side, until drawn', ms: all }];
}

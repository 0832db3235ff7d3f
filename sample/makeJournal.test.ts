/*
 * Builds one sample journal in a temporary folder and checks what came out of it: the span of the
 * trades, their results, the accounts, and that each page has records to show. The journal is made
 * once, before the first test, and all tests share it. The trades are read once as well; other
 * lists are read from the open database by the test that needs them.
 */
import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { listAccounts, listDeletedAccounts } from '../main/store/accounts/accounts';
import { type Journal, openDatabase } from '../main/store/database';
import { listEdges } from '../main/store/edges';
import { deletedScreenshots, listCovers } from '../main/store/screenshots';
import { listDeletedSessions, listSessions } from '../main/store/sessionRecords';
import { getGoals } from '../main/store/settings';
import { listDeletedTagItems } from '../main/store/tags/deletedTagItems';
import { listTagGroups } from '../main/store/tags/tagLists';
import { listDeletedTrades } from '../main/store/trades/deletedTrades';
import { listTrades } from '../main/store/trades/trades';
import { listWeeklyNotes } from '../main/store/weeklyNotes';
import type { PageId } from '../renderer/journal/pages';
import { netPnl } from '../shared/trades/risk';
import type { StoredTrade } from '../shared/trades/trade';
import { makeJournal } from './makeJournal';

let folder: string;
let journal: Journal;
let trades: StoredTrade[];

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-sample-'));
  await makeJournal(folder);
  // makeJournal closes its own connection when it is done, so the tests open the file anew.
  journal = openDatabase(join(folder, 'kestrune.db'));
  trades = listTrades(journal);
});

afterAll(() => {
  // Closed before the folder goes, since Windows refuses to delete a file that is still open.
  journal.close();
  rmSync(folder, { recursive: true });
});

it('holds fourteen months of trades, each measured within its stop', () => {
  // The newest trade comes first in the list, so the oldest is at its end.
  expect(trades.at(-1)?.entryTime).toMatch(/^2025-04-14/);
  expect(trades[0]?.entryTime).toMatch(/^2026-06-10/);
  expect(trades.filter(({ priceExcursion, postExit }) => !priceExcursion || !postExit)).toEqual([]);
});

it('closes a scaled trade at the average of its fills', () => {
  const [scaled] = trades.filter(({ exits }) => exits.length > 1);
  const value = scaled?.exits.reduce((sum, { quantity, price }) => sum + quantity * price, 0) ?? 0;
  // Two contracts out at 100 and one at 103 make 303 / 3 = 101. Without any scaled trade the value
  // is undefined and the check fails, so this also proves that there is one.
  expect(scaled?.exitPrice).toBeCloseTo(value / (scaled?.quantity ?? 0), 4);
});

it('has good months and a bad one', () => {
  const months = new Map<string, number>();
  for (const trade of trades) {
    // The first seven characters are year and month, such as 2026-03.
    const month = trade.entryTime.slice(0, 7);
    months.set(month, (months.get(month) ?? 0) + netPnl(trade));
  }
  const results = [...months.values()];
  expect(Math.min(...results)).toBeLessThan(-1000);
  expect(results.filter((result) => result > 1000).length).toBeGreaterThan(4);
});

it('has a passed evaluation with its funded account, and a broken one', () => {
  // Keyed by name, so that a missing account gives undefined, which the comparisons below refuse.
  const profits = Object.fromEntries(
    listAccounts(journal).map(({ displayName, balance, initialBalance }) => [displayName, balance - initialBalance]),
  );
  expect(profits['Northgate Eval 50K']).toBeGreaterThanOrEqual(3000);
  expect(profits['Northgate Funded']).toBeGreaterThan(2150);
  expect(profits['Tidewater 25K']).toBeLessThan(-1300);
});

/**
 * As a Record over PageId this doesn't compile until a new page has its lists here.
 */
const RECORDS: Readonly<Record<PageId, readonly ((journal: Journal) => readonly unknown[])[]>> = {
  dashboard: [listTrades],
  trades: [listTrades, listTagGroups],
  calendar: [listSessions, listWeeklyNotes],
  goals: [getGoals, listSessions],
  edge: [listEdges],
  reports: [propAccounts],
  gallery: [(from) => listCovers(from).trades, (from) => listCovers(from).sessions],
  settings: [listDeletedAccounts, listDeletedTrades, deletedScreenshots, listDeletedSessions, listDeletedTagItems],
};

it.each(Object.entries(RECORDS))('has something of all that the page "%s" shows', (_, lists) => {
  for (const list of lists) expect(list(journal)).not.toEqual([]);
});

it('has the file of every screenshot', () => {
  for (const { fileName } of listCovers(journal).trades) {
    expect(existsSync(join(folder, 'screenshots', fileName))).toBe(true);
  }
});

/**
 * A function declaration is hoisted, so RECORDS can name it above.
 */
function propAccounts(from: Journal) {
  return listAccounts(from).filter(({ prop }) => prop !== null);
}

import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { listAccounts, listDeletedAccounts } from '../main/store/accounts';
import { type Journal, openDatabase } from '../main/store/database';
import { listDeletedTagItems } from '../main/store/deletedTagItems';
import { listDeletedTrades } from '../main/store/deletedTrades';
import { deletedScreenshots, listCovers } from '../main/store/screenshots';
import { listDeletedSessions, listSessions } from '../main/store/sessionRecords';
import { getGoals } from '../main/store/settings';
import { listTrades } from '../main/store/trades';
import { listWeeklyNotes } from '../main/store/weeklyNotes';
import { netPnl } from '../shared/trades/risk';
import type { StoredTrade } from '../shared/trades/trade';
import { makeJournal } from './makeJournal';

let folder: string;
let journal: Journal;
let trades: StoredTrade[];

beforeAll(async () => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-sample-'));
  await makeJournal(folder);
  journal = openDatabase(join(folder, 'kestrune.db'));
  trades = listTrades(journal);
}, 60_000);

afterAll(() => {
  journal.close();
  rmSync(folder, { recursive: true });
});

it('holds fourteen months of trades, each measured within its stop', () => {
  expect(trades).toHaveLength(700);
  expect(trades.at(-1)?.entryTime).toMatch(/^2025-04-14/);
  expect(trades[0]?.entryTime).toMatch(/^2026-06-10/);
  expect(trades.filter(({ priceExcursion, postExit }) => !priceExcursion || !postExit)).toEqual([]);
  expect(trades.filter(({ tags }) => tags.length > 0).length).toBeGreaterThan(600);
});

it('has good months and a bad one', () => {
  const months = new Map<string, number>();
  for (const trade of trades) {
    const month = trade.entryTime.slice(0, 7);
    months.set(month, (months.get(month) ?? 0) + netPnl(trade));
  }
  const results = [...months.values()];
  expect(Math.min(...results)).toBeLessThan(-1000);
  expect(results.filter((result) => result > 1000).length).toBeGreaterThan(4);
});

it('has a passed evaluation with its funded account, and a broken one', () => {
  const profits = Object.fromEntries(
    listAccounts(journal).map(({ displayName, balance, initialBalance }) => [displayName, balance - initialBalance]),
  );
  expect(profits['Northgate Eval 50K']).toBeGreaterThanOrEqual(3000);
  expect(profits['Northgate Funded']).toBeGreaterThan(2150);
  expect(profits['Tidewater 25K']).toBeLessThan(-1300);
});

it('has something for every page', () => {
  expect(listSessions(journal).length).toBeGreaterThan(150);
  expect(listWeeklyNotes(journal).length).toBeGreaterThan(40);
  expect(getGoals(journal).length).toBeGreaterThan(8);
  const covers = listCovers(journal);
  expect(covers.sessions.length).toBeGreaterThan(8);
  expect(covers.trades.length).toBeGreaterThan(40);
  for (const { fileName } of covers.trades) expect(existsSync(join(folder, 'screenshots', fileName))).toBe(true);
});

it('has one of each kind in the bin', () => {
  for (const list of [
    listDeletedAccounts,
    listDeletedTrades,
    deletedScreenshots,
    listDeletedSessions,
    listDeletedTagItems,
  ]) {
    expect(list(journal)).not.toEqual([]);
  }
});

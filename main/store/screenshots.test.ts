/*
 * Runs the screenshot store against a fresh test journal that holds one trade, made anew before
 * each test. Screenshots are added through `add`, moved through the bin by their row ids, and read
 * back as file names, so the expected lists show order as well as presence. A screenshot can be
 * out of sight for two reasons, its own deletion or that of its trade, and the tests keep the two
 * apart.
 */
import { beforeEach, expect, it } from 'vitest';
import type { Journal } from './database';
import { newScreenshotFileName } from './screenshotNames';
import {
  addScreenshot,
  deletedScreenshots,
  deleteScreenshot,
  listCovers,
  listScreenshots,
  purgeDeletedScreenshots,
  restoreDeletedScreenshots,
  type ScreenshotParent,
  screenshotsByTrade,
  sortByCaptureTime,
} from './screenshots';
import { ensureSession, saveSessionNotes } from './sessionRecords';
import { openTestJournal, saveTestTrade } from './testJournal';
import { deleteTrades } from './trades/deletedTrades';

let journal: Journal;
let trade: ScreenshotParent & { tradeId: number };
beforeEach(() => {
  journal = openTestJournal();
  trade = { tradeId: saveTestTrade(journal, { contract: 'ESU4.CME', entryTime: '2024-06-03T09:30:12.250' }) };
});

const add = (fileName: string, capturedAt = '', parent: ScreenshotParent = trade) =>
  addScreenshot(journal, { parent, fileName, capturedAt });
const files = () => listScreenshots(journal, trade).map((shot) => shot.fileName);

it('brings a deleted screenshot back to its place', () => {
  const [, second] = [add('a'), add('b')];
  expect(deleteScreenshot(journal, second).map((shot) => shot.fileName)).toEqual(['a']);
  // Only a live row can be binned, so the second call finds no owner and answers an empty list
  // instead of the owner's others.
  expect(deleteScreenshot(journal, second)).toEqual([]);
  // The binned 'b' still holds position 2, so 'c' gets 3 and 'b' returns between the two.
  add('c');
  restoreDeletedScreenshots(journal, [second]);
  expect(files()).toEqual(['a', 'b', 'c']);
});

it('sorts by capture time and keeps the order of equal times', () => {
  add('late', '2024-06-03T10:05:00.000Z');
  add('early', '2024-06-03T09:30:00.000Z');
  add('early too', '2024-06-03T09:30:00.000Z');
  sortByCaptureTime(journal, trade);
  expect(files()).toEqual(['early', 'early too', 'late']);
});

it('lists and removes only what is in the bin, and leaves the files of a deleted trade with it', () => {
  const [first, second] = [add('a'), add('b')];
  deleteScreenshot(journal, first);
  expect(deletedScreenshots(journal)).toMatchObject([
    { id: first, owner: { kind: 'trade', tradeId: trade.tradeId, symbol: 'ES', direction: 'long' } },
  ]);
  // Neither id is in the bin: `second` is live and 999 has no row.
  expect(purgeDeletedScreenshots(journal, [second, 999])).toEqual([]);
  deleteTrades(journal, [trade.tradeId]);
  expect(deletedScreenshots(journal)).toEqual([]);
  // Deleting the trade didn't mark `second` itself as deleted, so the purge passes over it and
  // answers only the file of `first`.
  expect(purgeDeletedScreenshots(journal, [first, second])).toEqual(['a']);
});

it('shows each owner by its first screenshot', () => {
  saveSessionNotes(journal, '2024-06-03', 'Patient');
  const day = { sessionId: ensureSession(journal, '2024-06-03') };
  const [first] = [add('a'), add('b'), add('c', '', day), add('d', '', day), add('e', '', day)];
  deleteScreenshot(journal, first);
  expect(listCovers(journal)).toEqual({
    trades: [{ tradeId: trade.tradeId, fileName: 'b' }],
    sessions: [{ day: '2024-06-03', fileName: 'c', count: 3, notes: 'Patient' }],
  });
  expect(screenshotsByTrade(journal, [trade.tradeId, 999])).toEqual(
    new Map([
      [trade.tradeId, ['b']],
      [999, []],
    ]),
  );
});

it('names a file after its owner', () => {
  add('a');
  const name = (parent: ScreenshotParent, number?: number) =>
    newScreenshotFileName(journal, parent, { moment: 'shot', extension: '.PNG', number });
  expect(name(trade)).toMatch(/^ESU4-CME_Sim1_20240603_093012_shot_2_ks[0-9a-f]{8}\.png$/);
  expect(name({ sessionId: ensureSession(journal, '2024-06-03') }, 7)).toMatch(
    /^session_20240603_shot_7_ks[0-9a-f]{8}\.png$/,
  );
  // The account name alone is 330 characters long, so it can't go into the file name whole.
  const tradeId = saveTestTrade(journal, { account: 'Evaluation '.repeat(30) });
  expect(name({ tradeId }).length).toBeLessThan(120);
});

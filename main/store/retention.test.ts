/*
 * Checks what purgeExpired removes from the bin and when, mostly by passing it a made-up present.
 * Each test starts with a fresh journal and a wait of one minute, which some replace with their
 * own. Row counts show what is left, and the returned names show which screenshot files the caller
 * has to delete.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { isRetention } from '../../shared/settings/retention';
import { deleteAccount, listDeletedAccounts } from './accounts/accounts';
import type { Journal } from './database';
import { applyRetention, purgeExpired } from './retention';
import { addScreenshot, binScreenshot } from './screenshots';
import { deleteSession, ensureSession, saveSessionNotes } from './sessionRecords';
import { setLastRestore, setRetention } from './settings';
import { applyTagCommand } from './tags/tagCommands';
import { openTestJournal, saveTestTrade } from './testJournal';
import { deleteTrades } from './trades/deletedTrades';

const DELETED = new Date('2024-06-01T10:00:00.000Z');
/**
 * One millisecond more than the minute: an item goes only when it was deleted before the cutoff,
 * not at it.
 */
const DUE = new Date('2024-06-01T10:01:00.001Z');

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
  setRetention(journal, { enabled: true, amount: 1, unit: 'minutes' });
});

const rows = (table: string) => journal.prepare(`SELECT count(*) FROM ${table}`).pluck().get();

it('removes for good what has been in the bin long enough, and nothing else', () => {
  // Kept for the last check, which saves the same trade again.
  const fields = { entryTime: '2024-05-31T10:00:00' };
  const trade = saveTestTrade(journal, fields);
  addScreenshot(journal, { parent: { tradeId: trade }, fileName: 'trade.png', capturedAt: '' });
  deleteTrades(journal, [trade], DELETED);
  saveTestTrade(journal, { account: 'Old' });
  deleteAccount(journal, 'Old', DELETED);
  // The only trade that is not deleted, and so the one counted at the end.
  saveTestTrade(journal);

  saveSessionNotes(journal, '2024-05-31', 'Deleted');
  deleteSession(journal, '2024-05-31', DELETED);
  // This record itself is not deleted, only its one screenshot. It has to go as well once that is
  // purged, as no session is left at the end.
  const emptied = { sessionId: ensureSession(journal, '2024-05-30') };
  binScreenshot(journal, addScreenshot(journal, { parent: emptied, fileName: 'day.png', capturedAt: '' }), DELETED);
  const [tags, groups] = [rows('tags'), rows('tag_groups')];
  applyTagCommand(journal, { type: 'deleteItems', tagIds: [1], groupIds: [4] }, DELETED);

  // Exactly one minute after the deletion the cutoff equals deleted_at, so nothing goes yet.
  expect(purgeExpired(journal, new Date('2024-06-01T10:01:00.000Z'))).toEqual([]);
  // Switched off, retention removes nothing, even though the time is up.
  setRetention(journal, { enabled: false, amount: 1, unit: 'minutes' });
  expect(purgeExpired(journal, DUE)).toEqual([]);
  setRetention(journal, { enabled: true, amount: 1, unit: 'minutes' });
  expect(purgeExpired(journal, DUE)).toEqual(['trade.png', 'day.png']);

  expect([rows('trades'), rows('sessions'), listDeletedAccounts(journal)]).toEqual([1, 0, []]);
  // List 4, "Setup", had two items.
  expect([rows('tags'), rows('tag_groups')]).toEqual([Number(tags) - 3, Number(groups) - 1]);
  // A trade purged from the bin is still remembered, so importing it again is refused.
  expect(() => saveTestTrade(journal, fields)).toThrow('not added');
});

it('leaves what a restore brought back for the whole time once more', () => {
  deleteTrades(journal, [saveTestTrade(journal)], DELETED);
  // The trade was deleted two days before the restore, yet its minute counts from the restore: at
  // 12:01:00.000 it stays, a millisecond later it goes.
  setLastRestore(journal, { at: '2024-06-03T12:00:00.000Z', backedUpAt: '2024-06-01T12:00:00.000Z' });
  purgeExpired(journal, new Date('2024-06-03T12:01:00.000Z'));
  expect(rows('trades')).toBe(1);
  purgeExpired(journal, new Date('2024-06-03T12:01:00.001Z'));
  expect(rows('trades')).toBe(0);
});

// In the first case the clock leaps three months ahead after the deletion and then returns; in the
// second the deletion itself is dated 2020. Either way the trade looks overdue at the first of the
// days but must stay. Counted from 2 June, 1 July is day 29 of 30, and 3 July is past the end.
it.each([
  { name: 'is months ahead', deletedOn: '2024-06-01', days: ['2024-09-01', '2024-06-02', '2024-07-01'] },
  { name: 'was years behind', deletedOn: '2020-01-01', days: ['2020-01-01', '2024-06-02', '2024-07-01'] },
])('leaves the bin for the whole time once more when the clock $name', ({ deletedOn, days }) => {
  setRetention(journal, { enabled: true, amount: 30, unit: 'days' });
  const noon = (day: string) => new Date(`${day}T12:00:00Z`);
  purgeExpired(journal, noon('2024-06-01'));
  deleteTrades(journal, [saveTestTrade(journal)], noon(deletedOn));
  for (const day of days) {
    purgeExpired(journal, noon(day));
    expect(rows('trades')).toBe(1);
  }
  purgeExpired(journal, noon('2024-07-03'));
  expect(rows('trades')).toBe(0);
});

// The gap between two runs is longer than the wait here too, 22 hours against one and seven days
// against five, but it must not pass for a wrong clock.
it.each([
  { name: 'a night', wait: { amount: 1, unit: 'hours' as const }, next: '2024-06-02T08:00:00.000Z' },
  { name: 'a week', wait: { amount: 5, unit: 'days' as const }, next: '2024-06-08T10:00:00.000Z' },
])('removes what had less time than $name, when the program was closed for that long', ({ wait, next }) => {
  setRetention(journal, { enabled: true, ...wait });
  purgeExpired(journal, DELETED);
  deleteTrades(journal, [saveTestTrade(journal)], DELETED);
  purgeExpired(journal, new Date(next));
  expect(rows('trades')).toBe(0);
});

it('reports a failed run and leaves it at that', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const trade = saveTestTrade(journal);
  // Without a file to delete, applyRetention would not call the failing function at all.
  addScreenshot(journal, { parent: { tradeId: trade }, fileName: 'a.png', capturedAt: '' });
  deleteTrades(journal, [trade], DELETED);
  const failure = new Error('Disk gone');
  // The await must not throw: the error ends up in the log, so the timer's next run can follow.
  await applyRetention(journal, () => Promise.reject(failure));
  expect(log.mock.calls).toEqual([['Removing expired deleted items failed', failure]]);
  log.mockRestore();
});

// Pins both ends of the range, 1 and 9999, with the nearest whole numbers outside it, and refuses
// fractions and unknown units.
it.each([
  { amount: 1, unit: 'minutes', valid: true },
  { amount: 9999, unit: 'days', valid: true },
  { amount: 0, unit: 'days', valid: false },
  { amount: 10_000, unit: 'days', valid: false },
  { amount: 2.5, unit: 'hours', valid: false },
  { amount: 2, unit: 'weeks', valid: false },
])('accepts $amount $unit: $valid', ({ amount, unit, valid }) => {
  expect(isRetention({ enabled: true, amount, unit })).toBe(valid);
});

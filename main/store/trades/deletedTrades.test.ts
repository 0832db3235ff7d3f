/*
 * Tests the way of a trade into the bin, back out of it, or out of the journal for good, and what
 * a later import may do with it. Trades and accounts are deleted separately, so several tests mix
 * the two: a trade can't leave the bin while its account is deleted. The last group calls
 * saveTrades with its final argument true, which lets deleted trades come in anew, and checks
 * which of them do. Each test starts with a fresh journal.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { deleteAccount, listAccounts, purgeAccounts, renameAccount, restoreAccounts } from '../accounts/accounts';
import type { Journal } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';
import { addScreenshot } from '../screenshots';
import { importedTrade, openTestJournal, saveTestTrade } from '../testJournal';
import { deleteTrades, listDeletedTrades, purgeTrades, restoreTrades } from './deletedTrades';
import { updateJournalFields } from './journalFields';
import { saveTrades } from './saveTrades';
import { getTrade, listTrades } from './trades';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

/**
 * Counts the trades in the bin too, as they keep their rows until they are purged.
 */
const rows = (table: string) => journal.prepare(`SELECT count(*) FROM ${table}`).pluck().get();

it('moves trades into the bin and back', () => {
  const [first, second, third] = [saveTestTrade(journal), saveTestTrade(journal), saveTestTrade(journal)];
  updateJournalFields(journal, first, { commissionOverride: 4.5 });
  expect(deleteTrades(journal, [first, second], new Date('2024-06-05'))).toBe(2);
  // Only the third counts: the second is in the bin already and keeps its earlier date, and 999
  // doesn't exist. The list below therefore starts with the third, and the other two, deleted at
  // one moment, follow by falling id.
  expect(deleteTrades(journal, [second, third, 999], new Date('2024-06-06'))).toBe(1);
  expect(listDeletedTrades(journal).map(({ id, netPnl }) => [id, netPnl])).toEqual([
    [third, 50],
    [second, 50],
    [first, 45.5], // 50 - 4.5
  ]);
  expect(restoreTrades(journal, [first, third, 999])).toBe(2);
  expect(restoreTrades(journal, [first])).toBe(0);
  expect(listTrades(journal).map(({ id }) => id)).toEqual([third, first]);
});

it('lists the account of a restored trade again after it was removed for good', () => {
  const id = saveTestTrade(journal);
  deleteTrades(journal, [id]);
  renameAccount(journal, 'Sim1', 'Practice');
  // The trade was in the bin before its account, so it is still listed there by itself. It keeps
  // the name Sim1, and the new name is looked up in the account's row.
  deleteAccount(journal, 'Sim1');
  // The trader is told which account to restore first.
  expect(listDeletedTrades(journal)).toMatchObject([{ account: 'Sim1', accountName: 'Practice' }]);
  // Once the account's row is gone, nothing holds the trade back, and restoring it adds the
  // account again.
  purgeAccounts(journal, ['Sim1']);
  expect(restoreTrades(journal, [id])).toBe(1);
  expect(listAccounts(journal).map(({ name }) => name)).toEqual(['Sim1']);
});

it('keeps a trade in the bin until its account is back', () => {
  const id = saveTestTrade(journal);
  deleteTrades(journal, [id]);
  deleteAccount(journal, 'Sim1');
  // The restore runs first, so the second number shows that the trade is still in the bin after
  // the refusal.
  expect([restoreTrades(journal, [id]), listDeletedTrades(journal).length]).toEqual([0, 1]);
  restoreAccounts(journal, ['Sim1']);
  expect(restoreTrades(journal, [id])).toBe(1);
});

it('removes deleted trades for good, with all that belongs to them', () => {
  const [id, live] = [saveTestTrade(journal), saveTestTrade(journal)];
  for (const tradeId of [id, live]) {
    addScreenshot(journal, { parent: { tradeId }, fileName: `${tradeId}-a.png`, capturedAt: '' });
    addScreenshot(journal, { parent: { tradeId }, fileName: `${tradeId}-b.png`, capturedAt: '' });
    journal.exec(`INSERT INTO trade_tags VALUES (${tradeId}, 1, NULL); INSERT INTO trade_values VALUES (${tradeId}, 'ATR', 4);
      INSERT INTO trade_pnl_paths VALUES (${tradeId}, '', '', '')`);
  }
  // A screenshot that was itself deleted still has a file, so purging the trade must name that one
  // too.
  journal.prepare(`UPDATE screenshots SET deleted_at = '2024' WHERE file_name = ?`).run(`${id}-b.png`);
  deleteTrades(journal, [id]);
  // The live trade is passed as well, but it is not in the bin: neither its row nor its files may
  // be touched. The counts below are its own rows, and the one memory of the purged trade.
  expect(purgeTrades(journal, [live, id])).toEqual([`${id}-a.png`, `${id}-b.png`]);
  expect(['trades', 'trade_tags', 'trade_values', 'trade_pnl_paths', 'removed_trades'].map(rows)).toEqual([
    1, 1, 1, 1, 1,
  ]);
});

describe('an import that may bring deleted trades back', () => {
  const fromStudy = importedTrade({ sourceId: '7|x1', entryTime: '2024-06-03T09:30:00.400' });

  /** Saves the trade, notes something on it and deletes it. */
  function binned(imported: ImportedTrade): number {
    saveTrades(journal, [imported], imported.sourceId ? STUDY_SOURCE : 'trades.txt');
    // Relies on the list putting the new trade first: in the last test another live trade is there
    // as well.
    const id = listTrades(journal)[0]?.id ?? 0;
    updateJournalFields(journal, id, { journalNote: 'Chased it' });
    deleteTrades(journal, [id]);
    return id;
  }

  it('clears the trades in the bin and the memory of removed ones', () => {
    const id = binned(importedTrade());
    addScreenshot(journal, { parent: { tradeId: id }, fileName: 'a.png', capturedAt: '' });
    // Purged with a memory, so the batch meets one trade in the bin and one that is known only
    // from removed_trades.
    purgeTrades(journal, [binned(importedTrade({ direction: 'short' }))]);
    const batch = [importedTrade(), importedTrade({ direction: 'short' })];
    expect(saveTrades(journal, batch, 'trades.txt', true)).toMatchObject({
      added: 2,
      reimported: 2,
      freedFiles: ['a.png'],
    });
    // Empty notes show that the trades were saved anew, not taken back out of the bin.
    expect(listTrades(journal).map(({ journalNote }) => journalNote)).toEqual(['', '']);
  });

  it.each([
    { name: 'the study’s own trade in another time zone', stored: fromStudy, cleared: 1 },
    { name: 'a trade that came by the Trades list', stored: importedTrade(), cleared: 0 },
  ])('$name: $cleared cleared for the study', ({ stored, cleared }) => {
    binned(stored);
    // The study's trade comes an hour later, at 10:30 instead of 09:30, and is known by its source
    // id 7|x1. The other was stored by another route, so it stays in the bin and blocks the new
    // one.
    const again = [{ ...fromStudy, entryTime: stored === fromStudy ? '2024-06-03T10:30:00.400' : fromStudy.entryTime }];
    expect(saveTrades(journal, again, STUDY_SOURCE, true)).toMatchObject({
      added: cleared,
      reimported: cleared,
      blocked: 1 - cleared,
    });
  });

  it('leaves the trades of a deleted account alone', () => {
    const id = binned(importedTrade());
    // Live again, so that deleting the account takes this trade along with its note.
    restoreTrades(journal, [id]);
    purgeTrades(journal, [binned(importedTrade({ direction: 'short' }))]);
    deleteAccount(journal, 'Sim1');
    const batch = [importedTrade(), importedTrade({ direction: 'short' })];
    // Both stay out although the import may bring trades back: they would only be deleted again
    // with the account, and the first would lose its note.
    expect(saveTrades(journal, batch, 'trades.txt', true)).toMatchObject({ added: 0, reimported: 0, blocked: 2 });
    restoreAccounts(journal, ['Sim1']);
    expect(getTrade(journal, id)?.journalNote).toBe('Chased it');
  });
});

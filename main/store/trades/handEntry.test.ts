/*
 * Checks what adding, correcting and resetting a trade by hand leaves in the journal. Each test
 * gets a new journal with a rate of 1.5 a contract, and most go through addTrade or saveTestTrade,
 * then editTrade, then resetTradeEdits. The stored row carries the state from step to step: its
 * first imported values, its commission, and the measurements and P&L path that a correction may
 * outdate.
 */
import { beforeEach, expect, it } from 'vitest';
import { DEFAULT_COMMISSION_SETTINGS } from '../../../shared/accounts/commissions';
import { draftOf, type TradeDraft } from '../../../shared/trades/draft';
import { syncAccounts } from '../accounts/accountSync';
import { deleteAccount, listAccounts, restoreAccounts, setAccountSim } from '../accounts/accounts';
import type { Journal } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';
import { setCommissionSettings } from '../settings';
import { importedTrade, openTestJournal, saveTestTrade } from '../testJournal';
import { addTrade, editTrade, resetTradeEdits } from './handEntry';
import { saveTrades } from './saveTrades';
import { getTrade, listTrades } from './trades';

/**
 * The later exit stands first and the symbol is in lower case, so the tests also show that the
 * order and spelling typed don't matter. The three nulls leave the result, MFE and MAE to be
 * worked out.
 */
const DRAFT: TradeDraft = {
  account: 'Sim1',
  symbol: 'mesu4',
  direction: 'long',
  entryTime: '2024-06-03T09:30',
  entryPrice: 5000,
  exits: [
    { quantity: 1, price: 5004, time: '2024-06-03T09:40' },
    { quantity: 1, price: 5002, time: '2024-06-03T09:35' },
  ],
  grossPnl: null,
  maxOpenProfit: null,
  maxOpenLoss: null,
};

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
  setCommissionSettings(journal, { ...DEFAULT_COMMISSION_SETTINGS, defaultRate: 1.5 });
});

/**
 * Stands in for the price measurements, written straight into the tables. OR REPLACE lets a test
 * measure the same trade a second time, after an edit has cleared the first values.
 */
const measure = (id: number) =>
  journal.exec(`UPDATE trades SET price_mfe = 80, price_mae = -5, post_ticks = 4, post_end = 'cap' WHERE id = ${id};
    INSERT OR REPLACE INTO trade_pnl_paths VALUES (${id}, '', '', '')`);
const hasPath = (id: number) =>
  journal.prepare('SELECT count(*) FROM trade_pnl_paths WHERE trade_id = ?').pluck().get(id) === 1;

it('adds a trade with its account and its commission', () => {
  expect(addTrade(journal, DRAFT, null)).toMatchObject({
    platform: 'manual',
    symbol: 'MES',
    contract: 'MESU4',
    exitTime: '2024-06-03T09:40',
    grossPnl: 30, // 2 points + 4 points, at 5 a point
    commission: 3, // 2 contracts at 1.5
    isSim: false,
  });
  // The account exists only since the first trade was added, so it can be marked as simulated only
  // now. The next trade takes the mark from it.
  setAccountSim(journal, 'Sim1', true);
  // A typed 0 is a commission of its own; only null leaves it to the rate, which would give 3
  // here.
  expect(addTrade(journal, DRAFT, 0)).toMatchObject({ commission: 0, isSim: true });
  expect(listAccounts(journal)).toMatchObject([{ name: 'Sim1', trades: 2 }]);
});

it('adds a trade of a deleted account to what was deleted with it', () => {
  addTrade(journal, DRAFT, null);
  deleteAccount(journal, 'Sim1');
  // The trade is saved all the same, but syncing the accounts deletes it within the same
  // transaction, so reading it back finds no live trade.
  expect(addTrade(journal, DRAFT, null)).toBeUndefined();
  expect(journal.prepare('SELECT count(*) FROM trades WHERE deleted_with_account = 1').pluck().get()).toBe(2);
});

it('keeps what an imported trade came with, for a reset', () => {
  const id = saveTestTrade(journal, { maxOpenProfit: 60, stopPrice: 4990 });
  const imported = getTrade(journal, id);
  measure(id);
  editTrade(journal, id, { ...DRAFT, symbol: 'ESU4', account: 'Live' });
  // The second correction must not overwrite the kept values: they are written only while
  // original_json is null. Otherwise the reset would lead back to ES in Live.
  editTrade(journal, id, { ...DRAFT, symbol: 'NQU4', account: 'Live' });
  expect(getTrade(journal, id)).toMatchObject({
    edited: true,
    symbol: 'NQ',
    quantity: 2,
    stopPrice: 4990,
    priceExcursion: null,
    postExit: null,
  });
  expect(listAccounts(journal).map(({ name }) => name)).toEqual(['Live', 'Sim1']);
  measure(id);
  // The reset changes account, symbol and quantity, so the commission is worked out again: 1
  // contract at 1.5.
  expect(resetTradeEdits(journal, id)).toEqual({ ...imported, commission: 1.5, importedCommission: 1.5 });
  expect(hasPath(id)).toBe(false);
});

it('forgets the MFE of a wrong price when the price is corrected', () => {
  const id = saveTestTrade(journal, { maxOpenProfit: 60 });
  // Reads the trade back before each correction, so that every one starts from what the last one
  // stored, a wrong price included.
  const exitAt = (price: number) => {
    const trade = getTrade(journal, id);
    if (!trade) throw new Error('The trade was not saved');
    const draft = draftOf(trade);
    return editTrade(journal, id, { ...draft, exits: draft.exits.map((exit) => ({ ...exit, price })) });
  };
  expect(exitAt(5100)).toMatchObject({ grossPnl: 5000, maxOpenProfit: 5000 }); // 100 points at 50
  // The 5000 came only from the wrong price, so the MFE falls back to the imported 60, which still
  // covers a result of 50.
  expect(exitAt(5001)).toMatchObject({ grossPnl: 50, maxOpenProfit: 60 });
  // A result of 100 lies beyond the imported 60 and raises the MFE with it.
  expect(exitAt(5002)).toMatchObject({ grossPnl: 100, maxOpenProfit: 100 });
});

it('leaves a trade in its account when the one it was imported with is deleted, and knows it by that one', () => {
  const id = saveTestTrade(journal);
  saveTestTrade(journal, { account: 'Main', entryTime: '2024-06-04T09:30:00' });
  const trade = getTrade(journal, id);
  if (!trade) throw new Error('The trade was not saved');
  editTrade(journal, id, { ...draftOf(trade), account: 'Main', entryPrice: 4999 });
  deleteAccount(journal, trade.account);
  // The price comes back but the account doesn't. The trade still counts as edited, because its
  // imported values are kept for a later, full reset.
  expect(resetTradeEdits(journal, id)).toMatchObject({ account: 'Main', entryPrice: trade.entryPrice, edited: true });
  syncAccounts(journal);
  expect(listTrades(journal)).toHaveLength(2);

  const { entryTime } = trade;
  // The study reports the trade under the deleted account. It is found by the kept values, though
  // the stored row now says Main.
  expect(saveTrades(journal, [importedTrade({ entryTime, sourceId: '7|x' })], STUDY_SOURCE)).toMatchObject({
    added: 0,
  });
  restoreAccounts(journal, [trade.account]);
  expect(resetTradeEdits(journal, id)).toMatchObject({ account: trade.account, edited: false });
});

it('works the commission out anew only for another account, symbol or quantity', () => {
  setCommissionSettings(journal, DEFAULT_COMMISSION_SETTINGS);
  const trade = addTrade(journal, DRAFT, null);
  if (!trade) throw new Error('The trade was not added');
  setCommissionSettings(journal, { ...DEFAULT_COMMISSION_SETTINGS, defaultRate: 4 });
  const draft = draftOf(trade);
  // The trade was added without a rate. The new rate of 4 must not reach it through a mere change
  // of price.
  expect(editTrade(journal, trade.id, { ...draft, entryPrice: 4999 })).toMatchObject({ commission: 0 });
  // Another account asks for the rate again: 2 contracts at 4.
  expect(editTrade(journal, trade.id, { ...draft, account: 'Live' })).toMatchObject({ commission: 8 });
});

it('drops the stored P&L path only when it no longer fits', () => {
  const trade = addTrade(journal, DRAFT, null);
  if (!trade) throw new Error('The trade was not added');
  measure(trade.id);
  editTrade(journal, trade.id, { ...draftOf(trade), account: 'Live' });
  expect(hasPath(trade.id)).toBe(true);
  // The direction is no part of the text by which a path is recognised, so replaceCoreFields has
  // to delete the path itself.
  editTrade(journal, trade.id, { ...draftOf(trade), direction: 'short' });
  expect(hasPath(trade.id)).toBe(false);
});

it('has nothing to reset on a trade typed by hand', () => {
  const id = addTrade(journal, DRAFT, null)?.id ?? 0;
  const edited = editTrade(journal, id, { ...DRAFT, entryPrice: 5001 });
  expect(edited).toMatchObject({ edited: false, grossPnl: 20 }); // 1 point + 3 points, at 5 a point
  // For a manual trade no imported values are kept, so the reset finds none and hands the trade
  // back as it stands.
  expect(resetTradeEdits(journal, id)).toEqual(edited);
});

it('leaves a trade alone whose imported values can’t be read', () => {
  const id = saveTestTrade(journal);
  // Cut off in the middle, the JSON can't be parsed. As the column isn't null, the trade still
  // counts as edited.
  journal.prepare(`UPDATE trades SET original_json = '{"account":'`).run();
  expect(() => resetTradeEdits(journal, id)).toThrow('The imported values of this trade could not be read');
  expect(listTrades(journal)).toMatchObject([{ id, edited: true, entryPrice: 5000 }]);
});

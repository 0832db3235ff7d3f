/*
 * Runs nameFeedContracts on trades that were saved under feed symbols, then saves the same trades
 * as they read now and expects none to be added. The first test also sends them through editing,
 * deleting and purging, since each leaves the old name in another place: the row, its
 * original_json or removed_trades. The second covers a key that is already taken and a symbol that
 * must not be touched.
 */
import { beforeEach, expect, it } from 'vitest';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';
import { importedTrade, openTestJournal } from '../testJournal';
import { deleteTrades, purgeTrades } from '../trades/deletedTrades';
import { editTrade, resetTradeEdits } from '../trades/handEntry';
import { saveTrades } from '../trades/saveTrades';
import { listTrades } from '../trades/trades';
import { nameFeedContracts } from './feedSymbols';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

const save = (trades: ImportedTrade[], sourceFile = 'trades.txt') => saveTrades(journal, trades, sourceFile);

/** A trade as the release before this step read it from a list, and as it reads now. */
function readings(symbol: string, day: number, fields: Partial<ImportedTrade> = {}): [ImportedTrade, ImportedTrade] {
  // The day fills a single digit after a zero, so only 1 to 9 give valid times.
  const entryTime = `2024-11-0${day}T09:30:00`;
  const trade = importedTrade({ entryTime, exitTime: `2024-11-0${day}T09:35:00`, ...fields });
  // The old reading has the raw text as both symbol and contract and drops any reportedSymbol; the
  // new one keeps the symbol from the fields.
  return [
    { ...trade, symbol, contract: symbol, reportedSymbol: undefined },
    { ...trade, contract: 'ESZ24' },
  ];
}

const upgrade = () => nameFeedContracts(journal);

it('brings nothing twice when the lists are imported again', () => {
  // Day 2 has the same prices with a P&L of 5 instead of the usual 50, which is what tells MES
  // from ES.
  const lists = [
    readings('ESZ24_FUT_CME', 1),
    readings('ESZ24-CME', 2, { symbol: 'MES', reportedSymbol: 'ES', grossPnl: 5 }),
    readings('ESZ24 CME', 3), // corrected by hand
    readings('ESZ24_FUT_CME', 4), // deleted
    readings('ESZ24_FUT_CME', 5), // removed for good
    readings('ESZ24_FUT_CME', 6), // and its twin
    readings('ESZ24_FUT_CME', 6),
  ];
  save(lists.map(([before]) => before));
  const idOn = (day: number) =>
    listTrades(journal).find(({ entryTime }) => entryTime.startsWith(`2024-11-0${day}`))?.id;
  const [edited = 0, deleted = 0, removed = 0] = [3, 4, 5].map(idOn);
  const exits = [{ quantity: 1, price: 5002, time: '2024-11-03T09:35:00' }];
  // The account changes too: the key still holds the imported one, so the step must look for the
  // key's start with the account in original_json, not with "Other".
  const draft = { ...importedTrade(), symbol: 'ESZ24 CME', account: 'Other', exits, grossPnl: 100 };
  editTrade(journal, edited, { ...draft, maxOpenProfit: null, maxOpenLoss: null });
  deleteTrades(journal, [deleted, removed]);
  purgeTrades(journal, [removed]);

  upgrade();
  const now = lists.map(([, after]) => after);
  // Seven trades come in: the deleted and the purged one are blocked, and days 1, 2, 3 and both of
  // day 6 are duplicates.
  expect(save(now)).toMatchObject({ added: 0, duplicates: 5, blocked: 2 });
  // The study reports them too, now that it knows their product.
  const fills = now.map((trade, index) => ({ ...trade, symbol: 'ES', sourceId: `${index}|x` }));
  // Index 1 is left out, the micro that the line above has turned into ES.
  expect(save([...fills.slice(0, 1), ...fills.slice(2)], STUDY_SOURCE)).toMatchObject({ added: 0 });

  resetTradeEdits(journal, edited);
  // Newest first: both of day 6, then days 3, 2 and 1. Day 3 is back at 50 after the reset and has
  // its new names, so its original_json was renamed as well.
  expect(
    listTrades(journal).map(({ symbol, contract, reportedSymbol, grossPnl }) => [
      symbol,
      contract,
      reportedSymbol,
      grossPnl,
    ]),
  ).toEqual([
    ['ES', 'ESZ24', undefined, 50],
    ['ES', 'ESZ24', undefined, 50],
    ['ES', 'ESZ24', undefined, 50],
    ['MES', 'ESZ24', 'ES', 5],
    ['ES', 'ESZ24', undefined, 50],
  ]);
});

// The first trade already holds the key with ESZ24, so UPDATE OR IGNORE leaves the second one's
// key while its symbol still becomes ES. The spread has digits after its dash, which FEED_SYMBOL
// doesn't accept.
it('leaves the key of a trade that came in under both names, and other symbols as they are', () => {
  const [before, after] = readings('ESZ24_FUT_CME', 1);
  const [spread] = readings('ESZ24-ESH25', 2);
  save([after]);
  save([before, spread]);
  upgrade();
  expect(journal.prepare('SELECT symbol, trade_key FROM trades ORDER BY id').raw().all()).toEqual([
    ['ES', expect.stringContaining('|ESZ24|')],
    ['ES', expect.stringContaining('|ESZ24_FUT_CME|')],
    ['ESZ24-ESH25', expect.stringContaining('|ESZ24-ESH25|')],
  ]);
  expect(save([after, spread])).toMatchObject({ added: 0, duplicates: 2 });
});

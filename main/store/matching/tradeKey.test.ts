/*
 * Pins the exact text of trade keys: one batch is saved to a test journal and trade_key is read
 * back in the order of saving, so a change of the format fails here.
 */
import { expect, it } from 'vitest';
import { importedTrade, openTestJournal } from '../testJournal';
import { saveTrades } from '../trades/saveTrades';

const TRADE = importedTrade({ quantity: 2, entryPrice: 5000.25 });

it('writes keys as they stand in old journals, apart for equal trades of a batch', () => {
  // Seven decimals: without a sourceId the key rounds 0.0067125 to 0.006713, with one it keeps the
  // whole price and ends in the id.
  const yen = { ...TRADE, symbol: '6J', contract: '6JU4', entryPrice: 0.0067125 };
  const journal = openTestJournal();
  saveTrades(journal, [TRADE, yen, { ...yen, sourceId: '7|x1' }, TRADE, TRADE], 'trades.txt');
  expect(journal.prepare('SELECT trade_key FROM trades ORDER BY id').pluck().all()).toEqual([
    'sierra-chart|Sim1|ESU4|long|2024-06-03T09:30:00|2|5000.25',
    'sierra-chart|Sim1|6JU4|long|2024-06-03T09:30:00|2|0.006713',
    'sierra-chart|Sim1|6JU4|long|2024-06-03T09:30:00|2|0.0067125|7|x1',
    'sierra-chart|Sim1|ESU4|long|2024-06-03T09:30:00|2|5000.25#2',
    'sierra-chart|Sim1|ESU4|long|2024-06-03T09:30:00|2|5000.25#3',
  ]);
});

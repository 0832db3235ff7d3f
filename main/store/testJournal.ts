import type { ImportedTrade } from '../../shared/trades/trade';
import { type Journal, openDatabase } from './database';
import { saveTrades } from './trades/saveTrades';

/** A journal in memory, for tests. */
export function openTestJournal(): Journal {
  return openDatabase(':memory:');
}

/** Leaves the journal no room for another page of its file, as a full drive does, until the answer is called. */
export function fillJournal(journal: Journal): () => void {
  journal.pragma(`max_page_count = ${journal.pragma('page_count', { simple: true })}`);
  return () => void journal.pragma('max_page_count = 1000000');
}

/** A trade as an importer hands it over. */
export function importedTrade(fields: Partial<ImportedTrade> = {}): ImportedTrade {
  return {
    platform: 'sierra-chart',
    account: 'Sim1',
    symbol: 'ES',
    contract: 'ESU4',
    isSim: false,
    direction: 'long',
    entryTime: '2024-06-03T09:30:00',
    exitTime: '2024-06-03T09:35:00',
    quantity: 1,
    entryPrice: 5000,
    exitPrice: 5001,
    exits: [{ quantity: 1, price: 5001, time: '2024-06-03T09:35:00' }],
    grossPnl: 50,
    commission: 0,
    maxOpenProfit: 50,
    maxOpenLoss: 0,
    stopPrice: null,
    note: '',
    ...fields,
  };
}

let minutes = 0;

/** Saves one imported trade, a minute after the last, and answers its id. */
export function saveTestTrade(
  journal: Journal,
  fields: Partial<ImportedTrade> = {},
  sourceFile = 'trades.txt',
): number {
  minutes += 1;
  const entryTime = new Date(Date.UTC(2024, 5, 3, 9, minutes)).toISOString().slice(0, 19);
  const exits = [{ quantity: 1, price: 5001, time: entryTime }];
  const trade = importedTrade({ entryTime, exitTime: entryTime, exits, ...fields });
  const { importedAt } = saveTrades(journal, [trade], sourceFile);
  const id = journal.prepare<[string], number>('SELECT id FROM trades WHERE imported_at = ?').pluck().get(importedAt);
  if (id === undefined) throw new Error('The trade was not added');
  return id;
}

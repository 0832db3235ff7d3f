import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { saveImport } from '../main/sierra/saveImport';
import { type Journal, openDatabase } from '../main/store/database';
import { STUDY_SOURCE } from '../main/store/matching/storedFills';
import { changedTrades } from '../main/store/trades/changedTrades';
import type { ImportedTrade } from '../shared/trades/trade';
import { makeTrades } from './makeTrades';
import { median, type Timing, timeOnce } from './timing';

const TRADES = 50_000;
const LIST = 'TradesList.txt';
const SAVES = 25;

/** Saves one new trade after the other into a large journal, as the companion study reports them. */
export function timeSaving(): Timing[] {
  return [
    { name: 'saving one new trade in one account', ms: timeSaves(1) },
    { name: 'saving one new trade beside ten copied accounts', ms: timeSaves(10) },
    inJournal(makeTrades(TRADES), (journal) => {
      // As for an open window, the journal notes which trades change.
      changedTrades(journal, '');
      const more = makeTrades(TRADES, 2);
      return timeOnce('saving as many trades again at once', () => saveImport(journal, more, LIST, false));
    }),
  ];
}

function timeSaves(accounts: number): number {
  const made = makeTrades(TRADES / accounts + SAVES);
  const stored = made.slice(0, -SAVES).flatMap((trade) => copiesOf(trade, accounts));
  return inJournal(stored, (journal) => {
    const times = made.slice(-SAVES).map((trade, place) => {
      const reported = { ...trade, account: 'Copy-0', sourceId: `bench|${place}` };
      const start = performance.now();
      saveImport(journal, [reported], STUDY_SOURCE, false);
      return performance.now() - start;
    });
    return median(times);
  });
}

/** Does the work on a journal that holds the trades. */
function inJournal<Result>(trades: ImportedTrade[], work: (journal: Journal) => Result): Result {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-saving-'));
  const journal = openDatabase(join(folder, 'kestrune.db'));
  try {
    saveImport(journal, trades, LIST, false);
    return work(journal);
  } finally {
    journal.close();
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** The same trade in each account; only the first account's came with its stop. */
function copiesOf(trade: ImportedTrade, accounts: number): ImportedTrade[] {
  return Array.from({ length: accounts }, (_, place) => ({
    ...trade,
    account: `Copy-${place}`,
    stopPrice: place === 0 ? trade.stopPrice : null,
  }));
}

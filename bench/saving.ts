import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { saveImport } from '../main/sierra/saveImport';
import { openDatabase } from '../main/store/database';
import { STUDY_SOURCE } from '../main/store/storedFills';
import type { ImportedTrade } from '../shared/trades/trade';
import { makeTrades } from './makeTrades';
import { median, type Timing } from './timing';

const TRADES = 50_000;
const SAVES = 25;

/** Saves one new trade after the other into a large journal, as the companion study reports them. */
export function timeSaving(): Timing[] {
  return [
    { name: 'saving one new trade in one account', ms: timeSaves(1) },
    { name: 'saving one new trade beside ten copied accounts', ms: timeSaves(10) },
  ];
}

function timeSaves(accounts: number): number {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-saving-'));
  const journal = openDatabase(join(folder, 'kestrune.db'));
  try {
    const made = makeTrades(TRADES / accounts + SAVES);
    const stored = made.slice(0, -SAVES).flatMap((trade) => copiesOf(trade, accounts));
    saveImport(journal, stored, 'TradesList.txt', false);
    const times = made.slice(-SAVES).map((trade, place) => {
      const reported = { ...trade, account: 'Copy-0', sourceId: `bench|${place}` };
      const start = performance.now();
      saveImport(journal, [reported], STUDY_SOURCE, false);
      return performance.now() - start;
    });
    return median(times);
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

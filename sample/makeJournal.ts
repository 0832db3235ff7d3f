/*
 * Builds the whole sample journal in one pass. The trades come first, prices are laid through them
 * and written as files, and then the trades are saved, read back and handed to every subject in
 * turn. At last the trades are measured against prices, which is why the price files have to be
 * there before. Fixed seeds keep the subjects' numbers the same from run to run.
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { loadMediaFolder } from '../main/screenshots/mediaFolder';
import { excursionJob, recomputeExcursions, setExcursionNotifier } from '../main/sierra/prices/excursionJob';
import { type Journal, openDatabase } from '../main/store/database';
import { saveTrades } from '../main/store/trades/saveTrades';
import { listTrades } from '../main/store/trades/trades';
import { inTransaction } from '../main/store/transaction';
import { seededRandom } from '../shared/values/seededRandom';
import { addAccounts } from './accounts';
import { addDeleted } from './deleted';
import { addEdges } from './edges';
import { addGoals } from './goals';
import { addNotes } from './notes';
import { samplePrices, writePriceFiles } from './prices';
import type { Sample } from './sample';
import { addScreenshots } from './screenshots/addScreenshots';
import { addSessions } from './sessions';
import { setUp } from './settings';
import { addTags } from './tags';
import { sampleTrades } from './trades';

/** A subject's records are added by a function of its own; a new one joins at the end. */
const SUBJECTS: readonly ((sample: Sample) => void)[] = [
  addAccounts,
  addTags,
  addNotes,
  addSessions,
  addGoals,
  addEdges,
  addScreenshots,
  addDeleted,
];

/** Fills a data folder with the journal of a trader who has used the program for fourteen months; always the same. */
export async function makeJournal(dataFolder: string): Promise<void> {
  mkdirSync(dataFolder, { recursive: true });
  loadMediaFolder(dataFolder);
  const journal = openDatabase(join(dataFolder, 'kestrune.db'));
  try {
    const priceFolder = join(dataFolder, 'SierraChart', 'Data');
    const trades = sampleTrades();
    const prices = samplePrices(trades);
    writePriceFiles(priceFolder, prices);

    setUp(journal, priceFolder);
    saveTrades(journal, trades, 'TradesList.txt');
    // Read back because the subjects need the trades with their ids; the store lists the newest
    // first, while Sample promises the first trade first.
    const stored = listTrades(journal).reverse();
    inTransaction(journal, () => {
      for (const [index, add] of SUBJECTS.entries()) {
        // The place in the list is the seed: addAccounts has 1, addDeleted 8. A subject put in
        // between would shift the numbers of all after it.
        add({ journal, trades: stored, prices, random: seededRandom(index + 1) });
      }
    });
    // Awaited inside the try, or the journal would be closed while the measuring still runs.
    await measureAll(journal);
  } finally {
    journal.close();
  }
}

function measureAll(journal: Journal): Promise<void> {
  return new Promise((resolve, reject) => {
    // Set before the job starts, so that its end can't be missed. Reports made while it runs are
    // passed over; the first one after that settles the promise.
    setExcursionNotifier(({ running }) => {
      if (running) return;
      const { missing } = excursionJob();
      if (missing === 0) resolve();
      else reject(new Error(`${missing} trades have no prices`));
    });
    recomputeExcursions(journal);
  });
}

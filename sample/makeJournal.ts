import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { excursionJob, recomputeExcursions, setExcursionNotifier } from '../main/sierra/excursionJob';
import { loadMediaFolder } from '../main/sierra/screenshots/mediaFolder';
import { type Journal, openDatabase } from '../main/store/database';
import { saveTrades } from '../main/store/saveTrades';
import { addAccounts } from './accounts';
import { samplePrices, writePriceFiles } from './prices';
import { setUp } from './settings';
import { sampleTrades } from './trades';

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
    addAccounts(journal);
    await measureAll(journal);
  } finally {
    journal.close();
  }
}

function measureAll(journal: Journal): Promise<void> {
  return new Promise((resolve, reject) => {
    setExcursionNotifier(({ running }) => {
      if (running) return;
      const { missing } = excursionJob();
      if (missing === 0) resolve();
      else reject(new Error(`${missing} trades have no prices`));
    });
    recomputeExcursions(journal);
  });
}

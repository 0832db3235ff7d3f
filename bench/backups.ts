/*
 * Makes a journal of many trades and a folder of pictures below one temporary root, then runs a
 * single manual backup of both. The import, the added records and the pictures are finished before
 * the clock starts, so the two timings cover the backup alone. The backup folder lies beside the
 * data folder, not inside it.
 */
import { randomBytes } from 'node:crypto';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { backUp } from '../main/host/backups/backUp';
import { openJournal } from '../main/host/openJournal';
import { loadMediaFolder, screenshotsFolder } from '../main/screenshots/mediaFolder';
import { importSierraFile } from '../main/sierra/tradesLists/importTradesList';
import { timeStandstill } from './standstill';
import { addRecords, tenYearsOfTrades } from './tenYears';
import type { Timing } from './timing';
import { tradesListText } from './tradesListText';

const PICTURES = 1000;
/**
 * With 1000 pictures this makes 1,048,576,000 bytes, the 1 GB that the names of the timings speak
 * of.
 */
const PICTURE_BYTES = 2 ** 20;

/** Backs up a large journal with its pictures, and sees how long nothing else gets its turn. */
export async function benchBackups(): Promise<Timing[]> {
  const root = mkdtempSync(join(tmpdir(), 'kestrune-backups-'));
  const data = join(root, 'data');
  const folders = { data, backups: join(root, 'backups'), home: root, temp: root, downloads: root };
  mkdirSync(join(data, 'screenshots'), { recursive: true });
  loadMediaFolder(data);
  const { journal, close } = openJournal(folders);
  try {
    const list = join(root, 'TradesList.txt');
    writeFileSync(list, tradesListText(tenYearsOfTrades()));
    importSierraFile(journal, list, { freeFiles() {}, onAdded() {}, onChanged() {} });
    addRecords(journal);
    for (let count = 0; count < PICTURES; count += 1) {
      const name = `session_20241105_shot_${count}_ks${String(count).padStart(8, '0')}.png`;
      // Random bytes hardly compress, so the backup has to handle the full size of each picture.
      writeFileSync(join(screenshotsFolder(), name), randomBytes(PICTURE_BYTES));
    }
    const { ms, standstill } = await timeStandstill(() => backUp({ journal, folders }, 'manual'));
    return [
      { name: 'backing up 1 GB of pictures', ms },
      { name: 'longest standstill while backing up 1 GB of pictures', ms: standstill },
    ];
  } finally {
    // Closed before the folder goes, since Windows refuses to delete a file that is still open.
    close();
    rmSync(root, { recursive: true, force: true, maxRetries: 5 });
  }
}

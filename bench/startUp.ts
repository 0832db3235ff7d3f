import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startKestrune } from '../main/host/startUp';
import { importSierraFile } from '../main/sierra/tradesLists/importTradesList';
import { openDatabase } from '../main/store/database';
import { markSetupDone } from '../main/store/settings';
import { makeTrades } from './makeTrades';
import type { Timing } from './timing';
import { tradesListText } from './tradesListText';

const STARTS = 7;

/** Starts the program on a small and on a large journal, as a trader does in the morning. */
export async function benchStart(): Promise<Timing[]> {
  const timings: Timing[] = [];
  for (const trades of [500, 50_000]) {
    const folder = mkdtempSync(join(tmpdir(), 'kestrune-start-'));
    try {
      makeJournal(folder, trades);
      const name = `start until the dashboard's figures, ${trades.toLocaleString('en')} trades`;
      timings.push({ name, ms: await timeStart(join(folder, 'data')) });
    } finally {
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
    }
  }
  return timings;
}

function makeJournal(folder: string, trades: number): void {
  const list = join(folder, 'TradesList.txt');
  writeFileSync(list, tradesListText(makeTrades(trades)));
  mkdirSync(join(folder, 'data'));
  const journal = openDatabase(join(folder, 'data', 'kestrune.db'));
  importSierraFile(journal, list, { freeFiles() {}, onAdded() {} });
  markSetupDone(journal);
  journal.close();
}

/** The middle one of several starts; the first of all makes the browser's profile and doesn't count. */
export async function timeStart(dataFolder: string): Promise<number> {
  const times: number[] = [];
  for (let start = 0; start <= STARTS; start += 1) times.push(await timeOneStart(dataFolder));
  return times.slice(1).toSorted((a, b) => a - b)[Math.floor(STARTS / 2)] ?? 0;
}

async function timeOneStart(dataFolder: string): Promise<number> {
  const start = performance.now();
  const running = await startKestrune({ dataFolder, headless: true });
  if (running === null) throw new Error('Another copy runs on the data folder');
  try {
    await running.page.waitForSelector('main [aria-busy]');
    return performance.now() - start;
  } finally {
    await running.close();
  }
}

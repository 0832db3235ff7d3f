import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startKestrune } from '../main/host/startUp';
import { PROGRAM_FOLDER } from '../main/platform/programFiles';
import { fileFingerprints } from '../main/sierra/files/fileFingerprints';
import { type Journal, openDatabase } from '../main/store/database';
import { rememberList } from '../main/store/knownLists';
import { setAutoImport } from '../main/store/settings';
import { DEFAULT_AUTO_IMPORT } from '../shared/settings/autoImport';
import { makeTenYears, tenYearsOfTrades } from './tenYears';
import { median, type Timing } from './timing';
import { tradesListText } from './tradesListText';

const STARTS = 7;
const LARGE = 50_000;
const SAVED_LISTS = 250;

/** Starts the program on a small and on a large journal, as a trader does in the morning. */
export async function benchStart(): Promise<Timing[]> {
  const timings: Timing[] = [timeLoading()];
  for (const trades of [500, LARGE]) {
    const folder = mkdtempSync(join(tmpdir(), 'kestrune-start-'));
    try {
      makeTenYears(folder, trades);
      const name = `start until the dashboard's figures, ${trades.toLocaleString('en')} trades`;
      timings.push({ name, ms: await timeStart(join(folder, 'data')) });
      if (trades === LARGE) timings.push(...(await timeWithSavedLists(folder)));
    } finally {
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
    }
  }
  return timings;
}

/** The program with nothing to do: it looks for another copy to end, and finds none. */
function timeLoading(): Timing {
  const times = Array.from({ length: STARTS }, () => {
    const start = performance.now();
    const env = { ...process.env, KESTRUNE_DATA_DIR: join(tmpdir(), 'kestrune-no-journal') };
    spawnSync(process.execPath, [join(PROGRAM_FOLDER, 'dist', 'main', 'index.js'), '--end'], { env });
    return performance.now() - start;
  });
  return { name: 'loading the program itself, before all below', ms: median(times) };
}

/** The trader saves the year's trades every day, and the program watches that folder. */
async function timeWithSavedLists(folder: string): Promise<Timing[]> {
  const year = tenYearsOfTrades().slice(-LARGE / 10);
  const lists = join(folder, 'lists');
  mkdirSync(lists);
  for (let day = 1; day <= SAVED_LISTS; day += 1) {
    const saved = year.slice(0, (day / SAVED_LISTS) * year.length);
    writeFileSync(join(lists, `${day}.txt`), tradesListText(saved));
  }
  const data = join(folder, 'data');
  const inJournal = async (work: (journal: Journal) => unknown) => {
    const journal = openDatabase(join(data, 'kestrune.db'));
    await work(journal);
    journal.close();
  };
  await inJournal((journal) => setAutoImport(journal, { ...DEFAULT_AUTO_IMPORT, enabled: true, folder: lists }));
  const unknown = await timeStart(data);
  await inJournal(async (journal) => {
    const files = await fileFingerprints(lists, () => true);
    for (const [path, fingerprint] of files) rememberList(journal, { path, fingerprint });
  });
  return [
    { name: `the same with ${SAVED_LISTS} saved lists that the journal doesn't know`, ms: unknown },
    { name: `the same with ${SAVED_LISTS} saved lists that it knows`, ms: await timeStart(data) },
  ];
}

/** The middle one of several starts; the first of all makes the browser's profile and doesn't count. */
export async function timeStart(dataFolder: string): Promise<number> {
  const times: number[] = [];
  for (let start = 0; start <= STARTS; start += 1) times.push(await timeOneStart(dataFolder));
  return median(times.slice(1));
}

async function timeOneStart(dataFolder: string): Promise<number> {
  const start = now();
  const running = await startKestrune({ dataFolder, headless: true });
  if (running === null) throw new Error('Another copy runs on the data folder');
  try {
    // The page itself looks at the clock: asking it takes long while it is busy.
    const drawn = await running.page.evaluate(async () => {
      do await new Promise((frame) => requestAnimationFrame(() => requestAnimationFrame(frame)));
      while (!document.querySelector('main [aria-busy]'));
      return performance.timeOrigin + performance.now();
    });
    return drawn - start;
  } finally {
    await running.close();
  }
}

/** By the one clock that all processes share. */
function now(): number {
  return performance.timeOrigin + performance.now();
}

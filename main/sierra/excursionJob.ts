import type { ExcursionJob } from '../../shared/excursions';
import type { Journal } from '../store/database';
import { inTransaction } from '../store/transaction';
import { foldersFound } from './dataFolders';
import { excursionRow, isUnchanged, liveTradeIds } from './prices/excursionRows';
import { openPriceSource, type PriceSource, priceDataFor } from './prices/priceDataFor';
import { savePnlPath } from './prices/savedPnlPath';
import { postExitDue, savePostExit, savePriceExcursion } from './prices/storedExcursions';

const PUSH_MS = 200;
const POST_EXIT_CHECK_MS = 60_000;

let job: ExcursionJob = { running: false, done: 0, total: 0, found: 0, missing: 0 };
let notify: (job: ExcursionJob) => void = () => {};

/** The trades that wait, in the order in which they came. */
const queue = new Set<number>();

/** The run that works through the queue. */
let currentRun: AbortController | null = null;

export function excursionJob(): ExcursionJob {
  return job;
}

export function setExcursionNotifier(push: (job: ExcursionJob) => void): void {
  notify = push;
}

/** Has the trades measured against the price files in the background, all live ones when no ids are given. */
export function recomputeExcursions(journal: Journal, tradeIds?: readonly number[]): ExcursionJob {
  const folders = foldersFound(journal);
  if (folders.length === 0) return job;
  const ids = liveTradeIds(journal, tradeIds);
  if (ids.length === 0) return job;
  const before = queue.size;
  for (const id of ids) queue.add(id);
  const added = queue.size - before;
  const isIdle = currentRun === null;
  report(
    isIdle ? { running: true, done: 0, total: added, found: 0, missing: 0 } : { ...job, total: job.total + added },
  );
  if (isIdle) {
    currentRun = new AbortController();
    void run(journal, folders, currentRun);
  }
  return job;
}

/** Gives up what waits and the trade being read; for the moment before the journal is closed. */
export function stopExcursionJob(): void {
  queue.clear();
  currentRun?.abort();
  currentRun = null;
  job = { ...job, running: false };
}

/** Measures trades again once their time after the exit is over. Answers the function that ends these checks. */
export function startPostExitChecks(journal: Journal): () => void {
  const timer = setInterval(() => {
    const due = postExitDue(journal);
    if (due.length > 0) recomputeExcursions(journal, due);
  }, POST_EXIT_CHECK_MS);
  return () => clearInterval(timer);
}

function report(next: ExcursionJob): void {
  job = next;
  notify(job);
}

async function run(journal: Journal, folders: readonly string[], { signal }: AbortController): Promise<void> {
  let lastPush = Number.NEGATIVE_INFINITY;
  try {
    const source = await openPriceSource(journal, folders);
    for (const id of queue) {
      if (signal.aborted) return;
      queue.delete(id);
      const isFound = await measureTrade(journal, id, source, signal);
      if (signal.aborted) return;
      const { done, found, missing } = job;
      job = { ...job, done: done + 1, ...(isFound ? { found: found + 1 } : { missing: missing + 1 }) };
      if (performance.now() - lastPush <= PUSH_MS) continue;
      lastPush = performance.now();
      notify(job);
    }
  } catch (error) {
    if (signal.aborted) return;
    console.error('MFE / MAE from price data failed', error);
    job = { ...job, done: job.total, missing: job.total - job.found };
    queue.clear();
  }
  currentRun = null;
  report({ ...job, running: false });
}

/** Answers whether the trade's prices were found and its figures stored. */
async function measureTrade(journal: Journal, id: number, source: PriceSource, signal: AbortSignal): Promise<boolean> {
  try {
    const row = excursionRow(journal, id);
    if (!row) return false;
    const data = await priceDataFor(row, source);
    // A trade edited while its prices were read waits in the queue again.
    if (signal.aborted || !data.ok || !isUnchanged(journal, row)) return false;
    inTransaction(journal, () => {
      savePriceExcursion(journal, id, data.excursion);
      savePostExit(journal, id, data.postExit);
      if (data.postExit.end !== 'open') savePnlPath(journal, row, data.path);
    });
    return true;
  } catch (error) {
    if (!signal.aborted) console.error(`MFE / MAE from price data failed for trade ${id}`, error);
    return false;
  }
}

import { setImmediate } from 'node:timers/promises';
import type { ExcursionJob, RefusedPnlPath } from '../../../shared/trades/excursions';
import { slowFileWork } from '../../platform/endProcess';
import type { Journal } from '../../store/database';
import { settingWrites } from '../../store/settings';
import { takeChangedStops } from '../../store/trades/changedStops';
import { foldersFound } from '../dataFolders';
import { awaitedPrices, earliestAwaited } from './awaitedPrices';
import { type ExcursionRow, excursionRows, liveTradeIds } from './excursionRows';
import { openPriceSource, type PriceSource, priceDataFor } from './priceDataFor';
import { isOfOwnMonth } from './priceFileIndex';
import { type MeasuredTrade, savePriceData } from './savePriceData';

const PUSH_MS = 200;
const CHECK_MS = 5000;
/** Every minute there is one in any case. */
const CHECKS_A_MINUTE = 12;

let job: ExcursionJob = { running: false, done: 0, total: 0, found: 0, missing: 0 };
let notify: (job: ExcursionJob) => void = () => {};

/** The trades that wait, in the order in which they came. */
const queue = new Set<number>();

/** Trades whose reading failed: their file may have been locked for a moment. Each is tried once more. */
const failed = new Set<number>();

/** Sierra Chart writes its prices some seconds late: for a minute they are looked for more often. */
let quickChecks = 0;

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
  if (foldersFound(journal).length === 0) return job;
  const ids = liveTradeIds(journal, tradeIds);
  if (ids.length === 0) return job;
  const before = queue.size;
  for (const id of ids) queue.add(id);
  const added = queue.size - before;
  if (currentRun) {
    report({ ...job, total: job.total + added });
  } else {
    currentRun = new AbortController();
    report({ running: true, done: 0, total: added, found: 0, missing: 0 });
    void slowFileWork(run(journal, currentRun.signal));
  }
  return job;
}

/** Gives up what waits and the trade being read; for the moment before the journal is closed. */
export function stopExcursionJob(): void {
  queue.clear();
  failed.clear();
  quickChecks = 0;
  currentRun?.abort();
  currentRun = null;
  job = { ...job, running: false };
}

/**
 * Measures trades again when the price files tell more of them, or when they have got another stop. Answers the function
 * that ends these checks.
 */
export function startPostExitChecks(journal: Journal): () => void {
  const findAwaited = awaitedPrices(journal);
  let isOver = false;
  const check = async (retried: Iterable<number>) => {
    // A run lists the files when it begins, so that it may not know of one that is found here.
    if (isOver || currentRun) return;
    try {
      const ids = await findAwaited();
      if (!isOver) recomputeExcursions(journal, [...ids, ...retried, ...takeChangedStops(journal)]);
    } catch (error) {
      if (!isOver) console.error('Looking for new price data failed', error);
    }
  };
  // One after the other: a drive may take minutes to wake.
  let checks = Promise.resolve();
  let ticks = 0;
  const timer = setInterval(() => {
    ticks += 1;
    const isMinute = ticks % CHECKS_A_MINUTE === 0;
    if (!isMinute && (quickChecks === 0 || currentRun)) return;
    quickChecks = Math.max(0, quickChecks - 1);
    checks = slowFileWork(checks.then(() => check(isMinute ? failed : [])));
  }, CHECK_MS);
  return () => {
    isOver = true;
    clearInterval(timer);
  };
}

function report(next: ExcursionJob): void {
  job = next;
  notify(job);
}

async function run(journal: Journal, signal: AbortSignal): Promise<void> {
  let taken = 0;
  let measured: MeasuredTrade[] = [];
  const settle = () => {
    const found = saveBatch(journal, measured);
    job = { ...job, done: job.done + taken, found: job.found + found, missing: job.missing + taken - found };
    taken = 0;
    measured = [];
  };

  try {
    let source: PriceSource | undefined;
    let writesSeen = 0;
    let lastPush = Number.NEGATIVE_INFINITY;
    do {
      for (const id of queue) {
        queue.delete(id);
        while (!source || writesSeen !== settingWrites()) {
          writesSeen = settingWrites();
          source = await openPriceSource(journal, foldersFound(journal));
        }
        const trade = await takeQueued(journal, id, source, signal);
        // Trades without a price file wait for no reading; thousands of them would hold up everything else.
        await setImmediate();
        if (signal.aborted) return;
        taken += 1;
        if (trade) measured.push(trade);
        if (performance.now() - lastPush <= PUSH_MS) continue;
        settle();
        notify(job);
        lastPush = performance.now();
      }
      settle();
    } while (queue.size > 0);
  } catch (error) {
    if (signal.aborted) return;
    console.error('MFE / MAE from price data failed', error);
    queue.clear();
    job = { ...job, done: job.total, missing: job.total - job.found };
  }
  currentRun = null;
  report({ ...job, running: false });
}

/** Undefined when the trade is gone or its prices may still come. */
async function takeQueued(
  journal: Journal,
  id: number,
  source: PriceSource,
  signal: AbortSignal,
): Promise<MeasuredTrade | undefined> {
  const isRetry = failed.delete(id);
  try {
    const checked = new Date();
    const [row] = excursionRows(journal, [id]);
    if (!row) return undefined;
    const data = await priceDataFor(row, source);
    if (data.ok) return { row, data, checked };
    if (isFinal(data, row) || row.entryTime < earliestAwaited(row.zone)) return { row, data: null, checked };
    if (isBehind(data)) quickChecks = CHECKS_A_MINUTE;
    return undefined;
  } catch (error) {
    if (signal.aborted) return undefined;
    console.error(`MFE / MAE from price data failed for trade ${id}`, error);
    if (!isRetry) failed.add(id);
    return undefined;
  }
}

/** Whether a file of the trade's own month holds its time, but not its prices. */
function isFinal({ gap }: RefusedPnlPath, { contract }: ExcursionRow): boolean {
  if (gap?.file === undefined || gap.first === undefined || gap.last === undefined) return false;
  return gap.first <= gap.from && gap.last >= gap.to && isOfOwnMonth(gap.file, contract);
}

/** Whether the trade's file ends before it does. */
function isBehind({ gap }: RefusedPnlPath): boolean {
  return gap?.last !== undefined && gap.last < gap.to;
}

/** Answers how many trades got their figures. */
function saveBatch(journal: Journal, measured: MeasuredTrade[]): number {
  try {
    const changed = savePriceData(journal, measured);
    // Most edits queue their trade themselves, but a new stop doesn't.
    if (changed.length > 0) recomputeExcursions(journal, changed);
    return measured.filter(({ row, data }) => data && !changed.includes(row.id)).length;
  } catch (error) {
    const ids = measured.map(({ row }) => row.id).join(', ');
    console.error(`MFE / MAE from price data failed for trade ${ids}`, error);
    return 0;
  }
}

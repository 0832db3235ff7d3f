import { setImmediate } from 'node:timers/promises';
import { DAY_MS } from '../../../shared/time/days';
import { localTimeInZone, wallMs } from '../../../shared/time/zoneTime';
import type { ExcursionJob, PriceGap } from '../../../shared/trades/excursions';
import type { Journal } from '../../store/database';
import { foldersFound } from '../dataFolders';
import { platformZone } from '../platformZone';
import { excursionRows, liveTradeIds } from './excursionRows';
import { openPriceSource, type PriceSource, priceDataFor } from './priceDataFor';
import { type MeasuredTrade, savePriceData } from './savePriceData';
import { postExitDue, unmeasuredSince } from './storedExcursions';

const PUSH_MS = 200;
const POST_EXIT_CHECK_MS = 60_000;

let job: ExcursionJob = { running: false, done: 0, total: 0, found: 0, missing: 0 };
let notify: (job: ExcursionJob) => void = () => {};

/** The trades that wait, in the order in which they came. */
const queue = new Set<number>();

/** Trades whose price file ends before they do, or couldn't be read: they are measured again until it holds them. */
const awaited = new Set<number>();

/** Over a long weekend nothing is written: the file goes on when the market opens. */
const AWAIT_MS = 4 * DAY_MS;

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
  if (currentRun) {
    report({ ...job, total: job.total + added });
  } else {
    currentRun = new AbortController();
    report({ running: true, done: 0, total: added, found: 0, missing: 0 });
    void run(journal, folders, currentRun.signal);
  }
  return job;
}

/** Gives up what waits and the trade being read; for the moment before the journal is closed. */
export function stopExcursionJob(): void {
  queue.clear();
  awaited.clear();
  currentRun?.abort();
  currentRun = null;
  job = { ...job, running: false };
}

/**
 * Measures trades again once their tracking has ended, or until their price file holds them. Answers the function that
 * ends these checks.
 */
export function startPostExitChecks(journal: Journal): () => void {
  const unmeasured = () => unmeasuredSince(journal, localTimeInZone(Date.now() - AWAIT_MS, platformZone(journal)));
  let isFirst = true;
  const timer = setInterval(() => {
    // The program may have been closed before their file held them.
    if (isFirst) for (const id of unmeasured()) awaited.add(id);
    isFirst = false;
    const due = postExitDue(journal);
    if (awaited.size > 0) due.push(...unmeasured().filter((id) => awaited.has(id)));
    if (due.length > 0) recomputeExcursions(journal, due);
  }, POST_EXIT_CHECK_MS);
  return () => clearInterval(timer);
}

function report(next: ExcursionJob): void {
  job = next;
  notify(job);
}

async function run(journal: Journal, folders: readonly string[], signal: AbortSignal): Promise<void> {
  let taken = 0;
  let measured: MeasuredTrade[] = [];
  const settle = () => {
    const found = saveBatch(journal, measured);
    job = { ...job, done: job.done + taken, found: job.found + found, missing: job.missing + taken - found };
    taken = 0;
    measured = [];
  };

  try {
    const source = await openPriceSource(journal, folders);
    if (signal.aborted) return;
    let lastPush = Number.NEGATIVE_INFINITY;
    do {
      for (const id of queue) {
        queue.delete(id);
        const trade = await measureTrade(journal, id, source, signal);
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

/** Undefined when the trade is gone or has no prices. */
async function measureTrade(
  journal: Journal,
  id: number,
  source: PriceSource,
  signal: AbortSignal,
): Promise<MeasuredTrade | undefined> {
  const wasAwaited = awaited.delete(id);
  try {
    const checked = new Date();
    const [row] = excursionRows(journal, [id]);
    if (!row) return undefined;
    const data = await priceDataFor(row, source);
    if (data.ok) return { row, data, checked };
    if (!signal.aborted && endsTooEarly(data.gap, source.zone)) awaited.add(id);
  } catch (error) {
    if (signal.aborted) return undefined;
    if (!wasAwaited) console.error(`MFE / MAE from price data failed for trade ${id}`, error);
    awaited.add(id);
  }
  return undefined;
}

/** Whether the price file was still written a short while ago, but not yet up to the trade's exit. */
function endsTooEarly(gap: PriceGap | undefined, zone: string): boolean {
  if (gap?.last === undefined || gap.last >= gap.to) return false;
  return gap.last > wallMs(Date.now() - AWAIT_MS, zone);
}

/** Answers how many trades got their figures. */
function saveBatch(journal: Journal, measured: MeasuredTrade[]): number {
  try {
    const changed = savePriceData(journal, measured);
    // Most edits queue their trade themselves, but a new stop doesn't.
    if (changed.length > 0) recomputeExcursions(journal, changed);
    return measured.length - changed.length;
  } catch (error) {
    const ids = measured.map(({ row }) => row.id).join(', ');
    console.error(`MFE / MAE from price data failed for trade ${ids}`, error);
    return 0;
  }
}

import { win32 } from 'node:path';
import { findContract } from '../../../shared/contracts';
import type { FoundPnlPath, PostExit, PriceExcursion, PriceGap, RefusedPnlPath } from '../../../shared/excursions';
import type { Journal } from '../../store/database';
import { platformZone } from '../platformZone';
import { exactPrice } from './exactPrice';
import type { ExcursionRow } from './excursionRows';
import { ExcursionTracker } from './excursionTracker';
import { clockOffset, gapOnClock, pathOnClock } from './platformClock';
import { PnlPathBuilder } from './pnlPathBuilder';
import { PostExitTracker } from './postExitTracker';
import { type PostExitWindow, postExitWindow } from './postExitWindow';
import { candidateFiles, indexPriceFolders, type PriceFileIndex } from './priceFileIndex';
import { priceScale } from './priceScale';
import { readScidRange } from './readScidRange';
import { openScid, type ScidFile, scidSpan } from './scidFile';
import { type TimedTrade, timedTrade } from './timedTrade';

/** Everything that the price files tell of a trade; the times of the path and the gap are the platform's clock. */
export type PriceData =
  { ok: true; excursion: PriceExcursion; postExit: PostExit; path: FoundPnlPath } | RefusedPnlPath;

export type PriceSource = {
  index: PriceFileIndex;
  /** The platform's time zone. */
  zone: string;
  windowOf(exitTime: number): PostExitWindow;
};

/** Lists the price files and reads the settings, once for any number of trades. */
export async function openPriceSource(journal: Journal, folders: readonly string[]): Promise<PriceSource> {
  const settings = { zone: platformZone(journal), windowOf: postExitWindow(journal) };
  return { ...settings, index: await indexPriceFolders(folders) };
}

/** Measures a trade in one pass over the first price file that covers it and has prices at its level. */
export async function priceDataFor(row: ExcursionRow, { index, zone, windowOf }: PriceSource): Promise<PriceData> {
  const spec = findContract(row.symbol);
  if (!spec) return { ok: false, reason: 'unknown-product' };
  const paths = candidateFiles(index, row);
  if (paths.length === 0) return { ok: false, reason: 'no-file' };
  const trade = timedTrade(row, spec, zone);
  if (!trade) return { ok: false, reason: 'no-prices' };

  const window = windowOf(trade.exitTime);
  const gap: PriceGap = { from: trade.entryTime, to: Math.max(trade.entryTime, trade.exitTime) };
  for (const path of paths) {
    const file = await openScid(path);
    if (!file) continue;
    try {
      const span = await scidSpan(file);
      if (!span) continue;
      const name = win32.basename(path);
      if (gap.file === undefined) Object.assign(gap, { file: name, ...span });
      if (span.first > gap.from || span.last < gap.to) continue;
      const found = await measure(file, trade, window);
      if (!found) continue;
      const dataEnd = Math.min(span.last, Math.max(gap.to, window.until));
      return {
        ok: true,
        excursion: { ...found.excursion.result(), file: name },
        postExit: found.postExit.result(dataEnd),
        path: { ok: true, file: name, ...pathOnClock(found.path.result(), clockOffset(row, zone)) },
      };
    } finally {
      await file.handle.close();
    }
  }
  return { ok: false, reason: 'no-prices', gap: gapOnClock(gap, clockOffset(row, zone)) };
}

type Measures = { excursion: ExcursionTracker; postExit: PostExitTracker; path: PnlPathBuilder };

/** Undefined when the file is of another price level or holds nothing from the time when the trade was open. */
async function measure(file: ScidFile, trade: TimedTrade, window: PostExitWindow): Promise<Measures | undefined> {
  const excursion = new ExcursionTracker(trade);
  const postExit = new PostExitTracker(trade, window);
  const path = new PnlPathBuilder(trade, window.until);
  const ticksPerPoint = 1 / trade.spec.tickSize;
  const end = Math.max(trade.entryTime, trade.exitTime, window.until) + 1;
  let scale: number | undefined;
  await readScidRange(file, trade.entryTime, end, (time, storedHigh, storedLow) => {
    scale ??= fittingScale(storedHigh, storedLow, trade.entryPrice);
    if (scale === undefined) return false;
    const high = exactPrice(storedHigh / scale, ticksPerPoint);
    const low = storedLow === storedHigh ? high : exactPrice(storedLow / scale, ticksPerPoint);
    excursion.add(time, high, low);
    postExit.add(time, high, low);
    path.add(time, high, low);
    // A trade that was stopped out needs no price after its exit.
    return !(excursion.isClosed && postExit.hasStopped);
  });
  return excursion.points > 0 ? { excursion, postExit, path } : undefined;
}

const ENTRY_TOLERANCE = 0.002;

/** The scale of a file whose first record is at the level of the entry price; undefined for another price level. */
function fittingScale(storedHigh: number, storedLow: number, entryPrice: number): number | undefined {
  const scale = priceScale(storedHigh, entryPrice);
  if (scale === undefined) return undefined;
  const high = storedHigh / scale;
  const low = storedLow / scale;
  const isNear = (price: number) => Math.abs(price - entryPrice) <= entryPrice * ENTRY_TOLERANCE;
  return isNear(high) || isNear(low) || (low <= entryPrice && entryPrice <= high) ? scale : undefined;
}

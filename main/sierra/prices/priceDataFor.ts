import { win32 } from 'node:path';
import { findContract } from '../../../shared/trades/contracts';
import {
  type FoundPnlPath,
  isJustBehind,
  LATEST_WRITING_MS,
  type PostExit,
  type PriceExcursion,
  type PriceGap,
  type RefusedPnlPath,
} from '../../../shared/trades/excursions';
import type { Journal } from '../../store/database';
import type { ExcursionRow } from './excursionRows';
import { measureTrade } from './measureTrade';
import { clockOffset, gapOnClock, pathOnClock } from './platformClock';
import { type PostExitWindow, postExitWindow } from './postExitWindow';
import {
  candidateFiles,
  contractKeyOfFile,
  filesOfMonths,
  indexPriceFolders,
  ownMonths,
  type PriceFileIndex,
} from './priceFileIndex';
import { type Landmarks, openScid } from './scidFile';
import { timedTrade } from './timedTrade';

/** Everything that the price files tell of a trade; the times of the path and the gap are the platform's clock. */
export type PriceData = { ok: true; excursion: PriceExcursion; postExit: PostExit; path: FoundPnlPath };

export type PriceSource = {
  index: PriceFileIndex;
  windowOf(exitTime: number): PostExitWindow;
  /** By path, what searching the files for earlier trades has shown. */
  landmarks: Map<string, Landmarks>;
};

/** Lists the price files and reads the settings, once for any number of trades. */
export async function openPriceSource(journal: Journal, folders: readonly string[]): Promise<PriceSource> {
  const windowOf = postExitWindow(journal);
  return { windowOf, index: await indexPriceFolders(folders), landmarks: new Map() };
}

/**
 * Measures a trade in one pass over the first price file that covers it and has prices at its level. Another file of its
 * month comes before that one if it goes on much longer: the other Sierra Chart may have been closed by then.
 */
export async function priceDataFor(
  row: ExcursionRow,
  { index, windowOf, landmarks }: PriceSource,
): Promise<PriceData | RefusedPnlPath> {
  const spec = findContract(row.symbol);
  if (!spec) return { ok: false, reason: 'unknown-product' };
  const paths = candidateFiles(index, row);
  if (paths.length === 0) return { ok: false, reason: 'no-file' };
  const trade = timedTrade(row, spec);
  if (!trade) return { ok: false, reason: 'no-prices' };

  const window = windowOf(trade.exitTime);
  const own = filesOfMonths(index, ownMonths(row.contract));
  const gap: PriceGap = { from: trade.entryTime, to: Math.max(trade.entryTime, trade.exitTime) };
  let found: PriceData | undefined;
  /** The contract month whose prices may come with the next writing; those of a less likely one are no match for them. */
  let awaited: string | undefined;
  let heldUntil = Number.NEGATIVE_INFINITY;
  for (const path of paths) {
    const name = win32.basename(path);
    const month = contractKeyOfFile(name);
    const isOwn = own.includes(path);
    if ((found && !isOwn) || (awaited !== undefined && month !== awaited)) break;
    const known = landmarks.get(path) ?? new Map();
    landmarks.set(path, known);
    // Sierra Chart keeps prices for a while only: years of older trades would have every file opened again and again.
    if (gap.file !== undefined && (known.get(0) ?? 0) > gap.from) continue;
    const file = await openScid(path, known);
    if (!file) continue;
    try {
      const { span } = file;
      if (!span) continue;
      const holdsTime = span.first <= gap.from && span.last >= gap.to;
      const isBehind = isJustBehind(span.last, gap.to) && Date.now() - gap.to < LATEST_WRITING_MS;
      if (awaited === undefined && (gap.file === undefined || isBehind || (holdsTime && isOwn))) {
        Object.assign(gap, { file: name, ...span });
      }
      if (isBehind) awaited = month;
      if (!holdsTime || span.last < heldUntil + LATEST_WRITING_MS) continue;
      const measures = await measureTrade(file, trade, window, isOwn);
      if (!measures) continue;
      found = {
        ok: true,
        excursion: { ...measures.excursion.result(), file: name },
        postExit: measures.postExit.result(span.last),
        path: { ok: true, file: name, ...pathOnClock(measures.path.result(), clockOffset(row)) },
      };
      if (found.postExit.end !== 'open') break;
      heldUntil = span.last;
    } finally {
      await file.handle.close();
    }
  }
  return found ?? { ok: false, reason: 'no-prices', gap: gapOnClock(gap, clockOffset(row)) };
}

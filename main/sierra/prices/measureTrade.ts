import { ExcursionTracker } from './excursionTracker';
import { PnlPathBuilder } from './pnlPathBuilder';
import { PostExitTracker } from './postExitTracker';
import type { PostExitWindow } from './postExitWindow';
import { priceBars, type Stretches } from './priceBars';
import { isAtEntry, type PriceReader, priceReader } from './priceReader';
import { readScidRange } from './readScidRange';
import type { ScidFile } from './scidFile';
import type { TimedTrade } from './timedTrade';

type TradeMeasures = { excursion: ExcursionTracker; postExit: PostExitTracker; path: PnlPathBuilder };

/**
 * Runs through the prices from the entry to the end of the trade's tracking. Undefined when the file is of another
 * price level or holds nothing from the time when the trade was open. The first price tells the level, but not in a file
 * of the trade's own month: scaled in far apart, a trade has its average entry anywhere among the prices until its exit.
 */
export async function measureTrade(
  file: ScidFile,
  trade: TimedTrade,
  window: PostExitWindow,
  isOwnMonth: boolean,
): Promise<TradeMeasures | undefined> {
  const stretches = stretchesOf(trade, window.until);
  const excursion = new ExcursionTracker(trade);
  const postExit = new PostExitTracker(trade, window);
  const path = new PnlPathBuilder(trade, window.until, stretches);
  const end = Math.max(trade.entryTime, trade.exitTime, window.until) + 1;
  let priceOf: PriceReader | undefined;
  reading: for await (const block of readScidRange(file, trade.entryTime, end)) {
    priceOf ??= priceReader(block, trade, isOwnMonth);
    if (!priceOf) break;
    for (const bar of priceBars(block, trade, stretches, priceOf)) {
      excursion.add(bar);
      postExit.add(bar);
      path.add(bar);
      // No later price changes a trade that was stopped out.
      if (excursion.isClosed && (postExit.hasStopped || !isAtEntry(excursion, trade))) break reading;
    }
  }
  return isAtEntry(excursion, trade) ? { excursion, postExit, path } : undefined;
}

/** A path has two points for each of these parts of the trade's time, however many prices there were. */
const PATH_PARTS = 600;

function stretchesOf({ entryTime, exits, exitTime }: TimedTrade, until: number): Stretches {
  const end = Math.max(exitTime + 1, until);
  return {
    from: entryTime,
    width: Math.max(1, (end - entryTime) / PATH_PARTS),
    cuts: [...exits.map((exit) => exit.time), until],
  };
}

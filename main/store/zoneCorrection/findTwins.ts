import { movedStop } from '../../../shared/trades/risk';
import type { Journal } from '../database';
import { sameTradeFinder } from '../sameTrade';
import { readStoredFills } from '../storedFills';
import { distance, type MovedTrade } from './movedStudyTrades';

/** A trade that stands in the journal twice: as the study reported it, and as a Trades list brought it. */
export type Twin = { study: MovedTrade; listedId: number; importedStop: number | null };

/**
 * Finds what came twice because the study's trades had the times of a wrong clock. Each trade has one twin at most, the
 * nearest in time, and none that holds the id of another fill of the study.
 */
export function findTwins(journal: Journal, moved: readonly MovedTrade[]): Twin[] {
  if (moved.length === 0) return [];
  const batch = moved.map(({ reported }) => reported);
  const listed = readStoredFills(journal, batch, true).filter(
    ({ fromStudy, sourceId }) => !fromStudy && sourceId === null,
  );
  const findSame = sameTradeFinder(listed, true);
  const taken = new Set<number>();
  return moved.flatMap((study) => {
    const trade = study.reported;
    const [twin] = findSame(trade)
      .filter(({ id }) => !taken.has(id))
      .sort((a, b) => distance(trade.entryTime, [a.entryTime]) - distance(trade.entryTime, [b.entryTime]));
    if (!twin) return [];
    taken.add(twin.id);
    const importedStop =
      study.importedStop === null ? twin.importedStop : movedStop(trade, twin.importedStop, study.importedStop);
    return [{ study, listedId: twin.id, importedStop }];
  });
}

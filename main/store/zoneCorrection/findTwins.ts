import { movedStop } from '../../../shared/trades/risk';
import type { Journal } from '../database';
import { pairSameTrades } from '../pairSameTrades';
import { readStoredFills } from '../storedFills';
import type { MovedTrade } from './movedStudyTrades';

/** A trade that stands in the journal twice: as the study reported it, and as a Trades list brought it. */
export type Twin = { study: MovedTrade; listedId: number; importedStop: number | null };

/**
 * Finds what came twice because the study's trades had the times of a wrong clock. Each trade has one twin at most, and
 * none that holds the id of another fill of the study.
 */
export function findTwins(journal: Journal, moved: readonly MovedTrade[]): Twin[] {
  if (moved.length === 0) return [];
  const reported = moved.map((study) => study.reported);
  const listed = readStoredFills(journal, reported, true).filter(
    ({ fromStudy, sourceId }) => !fromStudy && sourceId === null,
  );
  const batch = reported.map((trade, index) => ({ index, trade }));
  const twins = pairSameTrades(batch, listed, true);
  return moved.flatMap((study, index) => {
    const twin = twins.get(index);
    if (!twin) return [];
    const importedStop =
      study.importedStop === null
        ? twin.importedStop
        : movedStop(study.reported, twin.importedStop, study.importedStop);
    return [{ study, listedId: twin.id, importedStop }];
  });
}

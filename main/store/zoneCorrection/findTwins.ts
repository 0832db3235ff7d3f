import type { Journal } from '../database';
import { pairSameTrades } from '../matching/pairSameTrades';
import { readStoredFills, type StoredTradeFill } from '../matching/storedFills';
import type { MovedTrade } from './movedTrade';

/** A trade that stands in the journal twice: as the study reported it, and as a Trades list brought it. */
export type Twin = { study: MovedTrade; listed: StoredTradeFill };

/**
 * Finds what came twice because the study's trades had the times of a wrong clock. Each trade has one twin at most, and
 * none that holds the id of another fill of the study.
 */
export function findTwins(journal: Journal, moved: readonly MovedTrade[]): Twin[] {
  if (moved.length === 0) return [];
  const reported = moved.map((study) => study.reported);
  const listed = readStoredFills(journal, reported, 'study').filter(({ route }) => route !== 'study');
  const batch = reported.map((trade, index) => ({ index, trade }));
  return [...pairSameTrades(batch, listed, 'study')].flatMap(([index, twin]) => {
    const study = moved[index];
    return study ? [{ study, listed: twin }] : [];
  });
}

import type { Journal } from '../database';
import type { KnownTrade } from '../matching/comparedTrades';
import { pairsOf } from '../matching/pairsOf';
import { pairUp } from '../matching/pairUp';
import { tradesAround } from '../matching/storedFills';
import type { MovedTrade } from './movedTrade';

/** A trade that stands in the journal twice: as the study reported it, and as a Trades list brought it. */
export type Twin = { study: MovedTrade; listed: KnownTrade };

/**
 * Finds what came twice because the study's trades had the times of a wrong clock. Each trade has one twin at most, and
 * none that holds the id of another fill of the study.
 */
export function findTwins(journal: Journal, moved: readonly MovedTrade[]): Twin[] {
  return pairWith(journal, moved, ({ id, route }) => id > 0 && route !== 'study');
}

/** The same where the trader has removed the list's trade for good. */
export function findRemovedTwins(journal: Journal, moved: readonly MovedTrade[]): Twin[] {
  return pairWith(journal, moved, ({ id, route }) => id < 0 && route === 'list');
}

function pairWith(journal: Journal, moved: readonly MovedTrade[], isWanted: (known: KnownTrade) => boolean): Twin[] {
  const batch = moved.map(({ reported }, index) => ({ index, trade: reported, key: '', route: 'study' as const }));
  const listed = tradesAround(journal, batch).filter(isWanted);
  return [...pairUp(pairsOf(batch, listed))].flatMap(([index, twin]) => {
    const study = moved[index];
    return study ? [{ study, listed: twin }] : [];
  });
}

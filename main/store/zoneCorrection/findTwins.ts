import type { Journal } from '../database';
import { fillsAround, type StoredTradeFill } from '../matching/storedFills';
import { tradePairer } from '../matching/tradePairer';
import type { MovedTrade } from './movedTrade';

/** A trade that stands in the journal twice: as the study reported it, and as a Trades list brought it. */
export type Twin = { study: MovedTrade; listed: StoredTradeFill };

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

function pairWith(
  journal: Journal,
  moved: readonly MovedTrade[],
  isWanted: (fill: StoredTradeFill) => boolean,
): Twin[] {
  const batch = moved.map(({ reported }, index) => ({
    index,
    trade: { ...reported, exitTime: null },
    key: '',
    route: 'study' as const,
    clockChange: 0,
  }));
  return [...tradePairer(fillsAround(journal, batch).filter(isWanted))(batch)].flatMap(([index, listed]) => {
    const study = moved[index];
    return study ? [{ study, listed }] : [];
  });
}

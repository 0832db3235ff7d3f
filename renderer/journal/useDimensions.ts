/*
 * Derives the groupings from the trades, the tag groups and the session times, and keeps them
 * until one of these is another object.
 */
import { useMemo } from 'react';
import type { Dimension } from '../../shared/edge/dimension';
import { dimensionsOf } from '../../shared/edge/dimensionsOf';
import type { TagGroup } from '../../shared/trades/tags';
import type { StoredTrade } from '../../shared/trades/trade';
import { atOnce } from '../../shared/values/inParts';
import { useJournal } from './journal';
import { useSessionTimes } from './useSessionTimes';

const NO_GROUPS: readonly TagGroup[] = [];

/** Every way in which these trades can be grouped. */
export function useDimensions(trades: readonly StoredTrade[]): readonly Dimension[] {
  const { tagGroups } = useJournal();
  const sessions = useSessionTimes();
  // Works through all parts within the drawing; tag groups that are still null count as none.
  return useMemo(() => atOnce(dimensionsOf(trades, tagGroups ?? NO_GROUPS, sessions)), [trades, tagGroups, sessions]);
}

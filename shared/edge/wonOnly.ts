import { outcome } from '../trades/risk';
import type { TagGroup } from '../trades/tags';
import type { StoredTrade } from '../trades/trade';
import { type GroupRef, groupKey } from './plan/choices';
import { tagDimensionId } from './tagDimensions';

/**
 * Tells the items of the trader's own checklists that no losing trade has. "Cut winner early" asks for a win: that it
 * won most often says nothing.
 */
export function wonOnly(
  tagGroups: readonly TagGroup[],
  /** The whole journal: among few trades an honest item may have won each time. */
  allTrades: readonly StoredTrade[],
): (group: GroupRef) => boolean {
  const onLosers = new Set<number>();
  for (const trade of allTrades) {
    if (outcome(trade) !== 'loss') continue;
    for (const { tagId } of trade.tags) onLosers.add(tagId);
  }
  const checklists = tagGroups.filter(({ kind }) => kind === 'checklist');
  const found = checklists.flatMap(({ id, tags }) =>
    tags
      .filter((tag) => !onLosers.has(tag.id))
      .map(({ name }) => groupKey({ dimension: tagDimensionId(id), key: name })),
  );
  const keys = new Set(found);
  return (group) => keys.has(groupKey(group));
}

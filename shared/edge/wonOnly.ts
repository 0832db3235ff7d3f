import { outcome } from '../trades/risk';
import type { TagGroup } from '../trades/tags';
import type { StoredTrade } from '../trades/trade';
import type { EdgeGroup } from './edgeGroups';
import { type GroupRef, groupKey } from './plan/choices';
import { tagDimensionId } from './tagDimensions';

/** How common losers may be among an item's trades, as a share of how common they are among all. */
const LOSERS_BY_MISTAKE = 0.2;

/**
 * Tells the items of the trader's own checklists that (nearly) only winners have. "Cut winner early" asks for a win: that
 * it won most often says nothing. What such an item lost does: "Averaged down" wins nearly always, too.
 */
export function wonOnly(
  tagGroups: readonly TagGroup[],
  /** The whole journal: among few trades an honest item may have won each time. */
  allTrades: readonly StoredTrade[],
): (group: GroupRef & Partial<Pick<EdgeGroup, 'average'>>) => boolean {
  const [counts, losers]: [number[], number[]] = [[], []];
  let lost = 0;
  for (const trade of allTrades) {
    const isLoser = Number(outcome(trade) === 'loss');
    lost += isLoser;
    for (const { tagId } of trade.tags) {
      counts[tagId] = (counts[tagId] ?? 0) + 1;
      losers[tagId] = (losers[tagId] ?? 0) + isLoser;
    }
  }
  const mostLosers = (LOSERS_BY_MISTAKE * lost) / allTrades.length;
  const checklists = tagGroups.filter(({ kind }) => kind === 'checklist');
  const found = checklists.flatMap(({ id, tags }) =>
    tags
      .filter((tag) => (losers[tag.id] ?? 0) < mostLosers * (counts[tag.id] ?? 0))
      .map(({ name }) => groupKey({ dimension: tagDimensionId(id), key: name })),
  );
  const keys = new Set(found);
  return (group) => (group.average ?? 0) >= 0 && keys.has(groupKey(group));
}

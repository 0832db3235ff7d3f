import type { Tag, TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import type { TradeTag } from '../../../shared/trades/trade';

type WithTags = { tags: readonly TradeTag[] };

/** The items on a record, by id: the score of a gauge, null for a plain item. */
export type TagScores = ReadonlyMap<number, number | null>;

export function scoresOf(record: WithTags): TagScores {
  return new Map(record.tags.map(({ tagId, score }) => [tagId, score]));
}

/** What a list offers for a record: its items in use, and the retired ones that the record still carries. */
export function visibleItems(group: TagGroup, chosen: { has: (tagId: number) => boolean }): Tag[] {
  return group.tags.filter((tag) => !tag.retired || chosen.has(tag.id));
}

export function tagNames(groups: readonly TagGroup[], kind: TagGroupKind, chosen: ReadonlySet<number>): string {
  const names: string[] = [];
  for (const group of groups) {
    if (group.kind !== kind) continue;
    for (const tag of group.tags) if (chosen.has(tag.id)) names.push(tag.name);
  }
  return names.join(', ');
}

/** A list's items on a trade as one text, a gauge with its score: "Held to plan, Patience 4/5". */
export function categoryNames(trade: WithTags, group: TagGroup): string {
  if (trade.tags.length === 0) return '';
  const names: string[] = [];
  for (const tag of group.tags) {
    const own = trade.tags.find(({ tagId }) => tagId === tag.id);
    if (own === undefined) continue;
    names.push(tag.gaugeMax === null ? tag.name : `${tag.name} ${own.score ?? ''}/${tag.gaugeMax}`);
  }
  return names.join(', ');
}

export function tagIdsOf(trade: WithTags): Set<number> {
  return new Set(trade.tags.map(({ tagId }) => tagId));
}

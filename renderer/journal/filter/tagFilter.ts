import type { TagGroup, TagGroupKind } from '../../../shared/trades/tags';
import type { TradeTag } from '../../../shared/trades/trade';
import type { TagFilter, TagMatch, TradeFilter } from '../../../shared/trades/tradeFilter';

/** Which kind of list each tag stands in, by the tag's id. */
export type TagKinds = ReadonlyMap<number, TagGroupKind>;

export function tagKinds(groups: readonly TagGroup[]): TagKinds {
  return new Map(groups.flatMap(({ kind, tags }) => tags.map((tag) => [tag.id, kind] as const)));
}

/** Pre-trade lists and checklists are filtered as one. */
function isChecklistKind(kind: TagGroupKind | undefined): boolean {
  return kind === 'checklist' || kind === 'pretrade';
}

function isStrategyKind(kind: TagGroupKind | undefined): boolean {
  return kind === 'strategy';
}

export function isTagFilterActive(filter: TagFilter): boolean {
  return isStrategyFilterActive(filter) || isChecklistFilterActive(filter);
}

function isStrategyFilterActive({ strategies, noStrategy }: TagFilter): boolean {
  return strategies.length > 0 || noStrategy;
}

function isChecklistFilterActive({ checklist, noChecklist }: TagFilter): boolean {
  return checklist.length > 0 || noChecklist;
}

export function matchesTags(tags: readonly TradeTag[], filter: TagFilter, kinds: TagKinds): boolean {
  const { strategies, strategyMatch, noStrategy, checklist, checklistMatch, noChecklist } = filter;
  return (
    (!isStrategyFilterActive(filter) ||
      passesList(idsOfKind(tags, kinds, isStrategyKind), strategies, strategyMatch, noStrategy)) &&
    (!isChecklistFilterActive(filter) ||
      passesList(idsOfKind(tags, kinds, isChecklistKind), checklist, checklistMatch, noChecklist))
  );
}

function idsOfKind(tags: readonly TradeTag[], kinds: TagKinds, isOfKind: typeof isChecklistKind): number[] {
  const ids: number[] = [];
  for (const { tagId } of tags) if (isOfKind(kinds.get(tagId))) ids.push(tagId);
  return ids;
}

/** Whether a trade's own items fit the chosen ones; with `orNone` a trade without any fits too. */
function passesList(own: readonly number[], chosen: readonly number[], match: TagMatch, orNone: boolean): boolean {
  if (orNone && own.length === 0) return true;
  if (chosen.length === 0) return false;
  return match === 'all' ? chosen.every((id) => own.includes(id)) : chosen.some((id) => own.includes(id));
}

/** Drops chosen tags that no list holds any more. A filter that needs no change stays the same record. */
export function pruneTagFilter(filter: TradeFilter, kinds: TagKinds): TradeFilter {
  const strategies = filter.tags.strategies.filter((id) => isStrategyKind(kinds.get(id)));
  const checklist = filter.tags.checklist.filter((id) => isChecklistKind(kinds.get(id)));
  const dropped = strategies.length < filter.tags.strategies.length || checklist.length < filter.tags.checklist.length;
  return dropped ? { ...filter, tags: { ...filter.tags, strategies, checklist } } : filter;
}

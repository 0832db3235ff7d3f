import type { TagGroup } from '../trades/tags';
import type { StoredTrade } from '../trades/trade';

/** The lists that a trade's checklist is made of. */
export function checklistLists(groups: readonly TagGroup[]): TagGroup[] {
  return groups.filter(({ kind }) => kind === 'checklist' || kind === 'pretrade');
}

export function checklistComplete({ tags }: Pick<StoredTrade, 'tags'>, lists: readonly TagGroup[]): boolean {
  const isTicked = (item: { id: number }) => tags.some(({ tagId }) => tagId === item.id);
  return lists.every((list) => {
    const active = list.tags.filter(({ retired }) => !retired);
    if (active.length === 0) return true;
    // Of a single choice a retired item will do: it was on offer when the trade was made.
    return list.singleChoice ? list.tags.some(isTicked) : active.every(isTicked);
  });
}

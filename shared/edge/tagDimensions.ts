import type { TagGroup } from '../trades/tags';
import type { Dimension } from './dimension';

/** The trader's tag lists that have items; a trade with two items of one list counts under both. */
export function tagDimensions(groups: readonly TagGroup[]): Dimension[] {
  return groups
    .filter(({ tags }) => tags.length > 0)
    .map(({ id, name, tags }) => {
      const names = new Map(tags.map((tag) => [tag.id, tag.name]));
      return {
        id: `tag:${id}`,
        title: name,
        keysOf: (trade) => trade.tags.flatMap(({ tagId }) => names.get(tagId) ?? []),
      };
    });
}

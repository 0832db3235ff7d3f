import type { TagGroup } from '../trades/tags';
import type { TradeTag } from '../trades/trade';
import type { Dimension } from './dimension';

/** The trader's tag lists that have items; a trade with two items of one list counts under both. */
export function tagDimensions(groups: readonly TagGroup[]): Dimension[] {
  return groups
    .filter(({ tags }) => tags.length > 0)
    .map(({ id, name, tags }) => {
      // Asked of every trade under every list: looking up a place is many times faster than a map.
      const names: string[] = [];
      for (const tag of tags) names[tag.id] = tag.name;
      return { id: `tag:${id}`, title: name, keysOf: ({ tags }) => namesOf(tags, names) };
    });
}

function namesOf(tags: readonly TradeTag[], names: readonly string[]): string[] {
  const own: string[] = [];
  for (const { tagId } of tags) {
    const name = names[tagId];
    if (name !== undefined) own.push(name);
  }
  return own;
}

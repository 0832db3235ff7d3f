import type { Tag, TagGroup, TagGroupKind } from '../trades/tags';
import type { TradeTag } from '../trades/trade';
import type { Dimension, SuggestedRule } from './dimension';

const NONE: readonly string[] = [];

export function tagDimensionId(groupId: number): string {
  return `tag:${groupId}`;
}

/** The trader's tag lists that have items; a trade with two items of one list counts under both. */
export function tagDimensions(groups: readonly TagGroup[]): Dimension[] {
  const lists = groups.filter(({ tags }) => tags.length > 0);
  const known: { list: number; names: readonly string[] }[] = [];
  for (const [list, { tags }] of lists.entries()) {
    for (const { id, name } of tags) known[id] = { list, names: [name] };
  }

  // A trade is asked under one list after the other: its tags are gone through once for all of them.
  let asked: readonly TradeTag[] | null = null;
  const found: (readonly string[])[] = lists.map(() => NONE);
  const namesIn = (tags: readonly TradeTag[]) => {
    if (tags === asked) return found;
    asked = tags;
    found.fill(NONE);
    for (const { tagId } of tags) {
      const tag = known[tagId];
      if (!tag) continue;
      const before = found[tag.list] ?? NONE;
      found[tag.list] = before === NONE ? tag.names : [...before, ...tag.names];
    }
    return found;
  };
  return lists.map(({ id, kind, name, tags }, list) => {
    const combines = (key: string) => tags.some((tag) => tag.name === key && !isNoRule(tag));
    return {
      id: tagDimensionId(id),
      title: name,
      listKind: kind,
      isNoted: true,
      keysOf: ({ tags }) => namesIn(tags)[list] ?? NONE,
      testFor: (key) => {
        const isMeant = known.map((tag) => tag.list === list && tag.names.includes(key));
        return ({ tags }) => {
          for (const { tagId } of tags) if (isMeant[tagId]) return true;
          return false;
        };
      },
      combines,
      suggests: (key, rule) => kind !== NOT_SUGGESTED[rule] && combines(key),
    };
  });
}

/**
 * The trader's own lists hold what is known only afterwards, such as "Cut winner early", which asks for a win. And what
 * was ticked before a trade was a reason to take it.
 */
const NOT_SUGGESTED: Record<SuggestedRule, TagGroupKind> = { focus: 'checklist', avoid: 'pretrade' };

/** Of a scored item the best and the worst are one group, and a retired one is chosen no more. */
function isNoRule({ gaugeMax, retired }: Tag): boolean {
  return gaugeMax !== null || retired;
}

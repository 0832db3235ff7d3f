import type { Tag } from '../../../shared/trades/tags';
import type { TagMatch } from '../../../shared/trades/tradeFilter';

/** One part of the tag filter: the strategies, or the checklist items. */
export type TagChoice = {
  chosen: number[];
  /** Also trades without any. */
  orNone: boolean;
  match: TagMatch;
};

export type TagWords = { all: string; none: string; unit: string };

export function choiceLabel({ chosen, orNone }: TagChoice, tags: readonly Tag[], words: TagWords): string {
  const count = chosen.length + (orNone ? 1 : 0);
  if (count > 1) return `${count} ${words.unit}`;
  if (orNone) return words.none;
  return tags.find((tag) => tag.id === chosen[0])?.name ?? words.all;
}

/*
 * Turns the tags chosen for a trade into labels and prints them as a list, or nothing at all when
 * no label comes out.
 */
import type { TagGroup } from '../../../../shared/trades/tags';
import type { TradeTag } from '../../../../shared/trades/trade';

type TagChipsProps = { groups: readonly TagGroup[]; tags: readonly TradeTag[] };

export function TagChips({ groups, tags }: TagChipsProps) {
  const labels = tagLabels(groups, tags);
  if (labels.length === 0) return null;
  return (
    <ul className="chips">
      {labels.map((label) => (
        <li key={label}>{label}</li>
      ))}
    </ul>
  );
}

/** "Setup quality · A+ (4)" for each chosen item, in the order of the lists. */
export function tagLabels(groups: readonly TagGroup[], tags: readonly TradeTag[]): string[] {
  if (tags.length === 0) return [];
  // Looking scores up by id lets the groups set the order. A chosen id that no group holds gives
  // no label.
  const scores = new Map(tags.map(({ tagId, score }) => [tagId, score]));
  return groups.flatMap((group) =>
    group.tags
      .filter(({ id }) => scores.has(id))
      .map(({ id, name }) => {
        // Only null counts as no score, so a score of 0 is still printed as "(0)".
        const score = scores.get(id) ?? null;
        return `${group.name} · ${name}${score === null ? '' : ` (${score})`}`;
      }),
  );
}

import type { Journal } from '../../store/database';
import { addTag } from '../../store/tags/tagCommands';
import { type FoundTag, findNamed, findTag, listTagGroups, TagError } from '../../store/tags/tagLists';
import { tradeMarker } from '../../store/tags/tagMarks';

/** Puts strategies on trades that have none, adding those that the trader's list lacks. */
export function strategySetter(journal: Journal): (tradeId: number, names: readonly string[]) => void {
  const list = listTagGroups(journal).find(({ kind }) => kind === 'strategy');
  const tags: FoundTag[] = list?.tags.map((tag) => ({ ...tag, group: list })) ?? [];
  const mark = tradeMarker(journal);
  const hasStrategy = journal.prepare(
    `SELECT 1 FROM trade_tags
       JOIN tags ON tags.id = tag_id AND tags.deleted_at IS NULL
       JOIN tag_groups ON tag_groups.id = group_id AND tag_groups.deleted_at IS NULL
     WHERE trade_id = ? AND kind = 'strategy'`,
  );

  const tagNamed = (groupId: number, name: string) => {
    const known = findNamed(tags, name);
    if (known) return known;
    const added = findTag(journal, addTag(journal, groupId, name));
    tags.push(added);
    return added;
  };

  return (tradeId, names) => {
    if (list === undefined || names.length === 0 || hasStrategy.get(tradeId)) return;
    for (const name of names) {
      try {
        const tag = tagNamed(list.id, name);
        if (tag.gaugeMax === null) mark(tradeId, tag, true, null);
      } catch (error) {
        // A name that is too long or retired is left out; the trade still comes in.
        if (!(error instanceof TagError)) throw error;
      }
    }
  };
}

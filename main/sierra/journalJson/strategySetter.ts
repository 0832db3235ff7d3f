import { type TagGroup, tagNameProblem } from '../../../shared/trades/tags';
import type { Journal } from '../../store/database';
import { addTag } from '../../store/tags/tagCommands';
import { type FoundTag, findNamed, findTag, listTagGroups, TagError } from '../../store/tags/tagLists';
import { tradeMarker } from '../../store/tags/tagMarks';

type ForTrade<Answer> = (tradeId: number, names: readonly string[]) => Answer;

/** Puts strategies on trades that have none, adding those that the trader's list lacks. */
export function strategySetter(journal: Journal): ForTrade<void> {
  const list = strategyList(journal);
  const tags: FoundTag[] = list?.tags.map((tag) => ({ ...tag, group: list })) ?? [];
  const mark = tradeMarker(journal);
  const settable = settableStrategies(journal);

  const tagNamed = (groupId: number, name: string) => {
    const known = findNamed(tags, name);
    if (known) return known;
    const added = findTag(journal, addTag(journal, groupId, name));
    tags.push(added);
    return added;
  };

  return (tradeId, names) => {
    if (list === undefined) return;
    for (const name of settable(tradeId, names)) {
      try {
        mark(tradeId, tagNamed(list.id, name), true, null);
      } catch (error) {
        // A new trade that joined its deleted account in the bin takes none.
        if (!(error instanceof TagError)) throw error;
      }
    }
  };
}

/** Answers which of the names a trade can get: none where it has a strategy, and none that is too long or retired. */
export function settableStrategies(journal: Journal): ForTrade<string[]> {
  const strategies = strategyList(journal)?.tags ?? [];
  const hasStrategy = journal.prepare(
    `SELECT 1 FROM trade_tags
       JOIN tags ON tags.id = tag_id AND tags.deleted_at IS NULL
       JOIN tag_groups ON tag_groups.id = group_id AND tag_groups.deleted_at IS NULL
     WHERE trade_id = ? AND kind = 'strategy'`,
  );
  return (tradeId, names) => {
    if (names.length === 0 || hasStrategy.get(tradeId)) return [];
    return names.filter((name) => {
      const known = findNamed(strategies, name);
      return known ? !known.retired && known.gaugeMax === null : tagNameProblem(name) === undefined;
    });
  };
}

function strategyList(journal: Journal): TagGroup | undefined {
  return listTagGroups(journal).find(({ kind }) => kind === 'strategy');
}

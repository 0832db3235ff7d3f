/*
 * Shows the items of one group as rows, with a line below for adding another. The rows follow a
 * held copy of the list, so a deleted item can keep its place for a while, and each entry that
 * still exists is swapped for the group's current one. Deleting first asks how often the item is
 * used: an unused one goes at once, a used one opens a question that can also offer to retire it.
 */
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { isDayList, MAX_SENT_NAME_LENGTH, type Tag, type TagGroup } from '../../../shared/trades/tags';
import { Question } from '../../kit/dialogs/Question';
import { useHeldList } from '../../kit/order/useHeldList';
import { AddLine } from '../rows/AddLine';
import { carriers } from './carriers';
import { TagEntry } from './TagEntry';
import styles from './TagList.module.css';
import type { SendTagCommand } from './TagSettings';
import { useIdReorder } from './useIdReorder';
import type { Picks } from './usePicks';

type TagListProps = {
  group: TagGroup;
  /** Its items can be scored. */
  gauges?: boolean;
  placeholder: string;
  picks: Picks;
  send: SendTagCommand;
};

/** The items of one list. */
export function TagList({ group, gauges = false, placeholder, picks, send }: TagListProps) {
  // The item awaiting an answer, with its uses as counted when asked. A single slot, so at most
  // one question is open, under the row with the same id.
  const [asked, setAsked] = useState<{ tag: Tag; uses: number } | null>(null);
  const held = useHeldList(group.tags);
  // With the deleted ones, whose places stay free until the pointer has left.
  const tags = held.list.map((before) => group.tags.find(({ id }) => id === before.id) ?? before);
  // Compares objects, not ids: a row that was found in the group is the group's own object, while
  // one that fell back to the held copy is not.
  const isDeleted = (tag: Tag) => !group.tags.includes(tag);
  const reorder = useIdReorder(
    tags.map(({ id }) => id),
    (ids) => {
      held.letGo();
      // Deleted rows still take part in the drag order, so their ids are dropped here. With 2
      // deleted, a new order of 3, 2, 1 is sent as 3, 1.
      const tagIds = ids.filter((id) => group.tags.some((tag) => tag.id === id));
      void send({ type: 'reorderTags', groupId: group.id, tagIds });
    },
  );
  const askToDelete = async (tag: Tag) => {
    const uses = await kestrune.tagUsage({ tagId: tag.id });
    if (uses === 0) await send({ type: 'deleteTag', tagId: tag.id });
    else setAsked({ tag, uses });
  };
  const those = isDayList(group.kind) ? 'days' : 'trades';
  // Builds the handler for an answer. The question closes before the command is sent, so it is
  // gone even if the journal refuses; the refusal then shows at the top of the page.
  const answer = (command: Parameters<SendTagCommand>[0]) => () => {
    setAsked(null);
    void send(command);
  };

  return (
    <>
      <ul className={styles.list} {...held.areaProps}>
        {tags.map((tag) => (
          <li key={tag.id} className={isDeleted(tag) ? styles.deleted : undefined} {...reorder.entryProps(tag.id)}>
            <TagEntry
              tag={tag}
              gauges={gauges}
              isPicked={picks.tags.has(tag.id)}
              onPick={() => picks.toggleTag(tag.id)}
              handle={reorder.handleProps(tag.id)}
              send={send}
              onDelete={() => askToDelete(tag)}
            />
            {asked?.tag.id === tag.id && (
              <Question
                instead={
                  !tag.retired && {
                    answer: 'Retire',
                    onAnswer: answer({ type: 'setRetired', tagId: tag.id, retired: true }),
                  }
                }
                answer="Delete"
                onAnswer={answer({ type: 'deleteTag', tagId: tag.id })}
                onCancel={() => setAsked(null)}
              >
                “{tag.name}” is on {carriers(group, asked.uses)}. Retire it to stop offering it but keep it on those{' '}
                {those}, or delete it: it moves to Settings → Deleted and leaves those {those} until restored.
              </Question>
            )}
          </li>
        ))}
      </ul>
      <AddLine
        label={placeholder}
        maxLength={MAX_SENT_NAME_LENGTH}
        onAdd={(name) => {
          held.letGo();
          return send({ type: 'addTag', groupId: group.id, name });
        }}
      />
    </>
  );
}

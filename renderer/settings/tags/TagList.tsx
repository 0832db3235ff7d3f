import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { isDayList, MAX_SENT_NAME_LENGTH, type Tag, type TagGroup } from '../../../shared/trades/tags';
import { Question } from '../../kit/dialogs/Question';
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
  const [asked, setAsked] = useState<{ tag: Tag; uses: number } | null>(null);
  const reorder = useIdReorder(
    group.tags.map(({ id }) => id),
    (tagIds) => send({ type: 'reorderTags', groupId: group.id, tagIds }),
  );
  const askToDelete = async (tag: Tag) => {
    const uses = await kestrune.tagUsage({ tagId: tag.id });
    if (uses === 0) await send({ type: 'deleteTag', tagId: tag.id });
    else setAsked({ tag, uses });
  };
  const those = isDayList(group.kind) ? 'days' : 'trades';
  const answer = (command: Parameters<SendTagCommand>[0]) => () => {
    setAsked(null);
    void send(command);
  };

  return (
    <>
      <ul className={styles.list}>
        {group.tags.map((tag) => (
          <li key={tag.id} {...reorder.entryProps(tag.id)}>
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
        onAdd={(name) => send({ type: 'addTag', groupId: group.id, name })}
      />
    </>
  );
}

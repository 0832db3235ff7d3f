/*
 * Draws the categories, each with controls to pick, drag, fold, rename and delete it, and with its
 * items below. Changes go out as commands through send, while the picks and the folded state
 * belong to the caller. Deleting takes two steps: the bin asks the bridge how often the category
 * is used, and the count opens a question under it, whose confirmation sends the command.
 */
import { Trash2 } from 'lucide-react';
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import type { TagGroup } from '../../../shared/trades/tags';
import { plural } from '../../../shared/values/format';
import { IconButton } from '../../kit/buttons/IconButton';
import { TickBox } from '../../kit/choices/TickBox';
import { Question } from '../../kit/dialogs/Question';
import styles from './CategoryList.module.css';
import { CollapseButton } from './CollapseButton';
import { carriers } from './carriers';
import { DragHandle } from './DragHandle';
import { EditableName } from './EditableName';
import { SingleChoice } from './SingleChoice';
import { TagList } from './TagList';
import type { SendTagCommand } from './TagSettings';
import type { Collapsed } from './useCollapsed';
import { useIdReorder } from './useIdReorder';
import type { Picks } from './usePicks';

type CategoryListProps = {
  categories: readonly TagGroup[];
  picks: Picks;
  collapsed: Collapsed;
  send: SendTagCommand;
};

/** The categories of a checklist, each with its items. */
export function CategoryList({ categories, picks, collapsed, send }: CategoryListProps) {
  // The category whose deletion is being asked about, with its number of uses; null when no
  // question is open. The whole list shares this one value, so the bin of another category moves
  // the question there.
  const [asked, setAsked] = useState<{ id: number; uses: number } | null>(null);
  // Reordering works on ids alone, and a new order is sent as a list of ids in a single command.
  const reorder = useIdReorder(
    categories.map(({ id }) => id),
    (groupIds) => send({ type: 'reorderGroups', groupIds }),
  );
  return (
    <ul className={styles.categories}>
      {categories.map((group) => {
        const { id, name, tags } = group;
        // CollapseButton toggles this key and isHidden reads it below, so both must get the same
        // one. It is built from the id, so a renamed category stays folded.
        const hiddenKey = `category-${id}`;
        return (
          <li key={id} {...reorder.entryProps(id)}>
            <div className={styles.head}>
              <TickBox
                aria-label={`Select category ${name}`}
                checked={picks.groups.has(id)}
                onChange={() => picks.toggleGroup(id)}
              />
              <DragHandle name={name} {...reorder.handleProps(id)} />
              <CollapseButton name={name} hiddenKey={hiddenKey} collapsed={collapsed} />
              <EditableName
                name={name}
                word="category"
                onSave={(next) => send({ type: 'renameGroup', groupId: id, name: next })}
              />
              <SingleChoice group={group} send={send} />
              <IconButton
                small
                icon={Trash2}
                label={`Delete category ${name}`}
                title="Delete category"
                onClick={async () => setAsked({ id, uses: await kestrune.tagUsage({ groupId: id }) })}
              />
            </div>
            {asked?.id === id && (
              <Question
                answer="Delete"
                onAnswer={() => {
                  // The question closes at once, without waiting for the deletion to be answered;
                  // void drops the promise that send returns.
                  setAsked(null);
                  void send({ type: 'deleteGroup', groupId: id });
                }}
                onCancel={() => setAsked(null)}
              >
                {deleteQuestion(group, asked.uses)}
              </Question>
            )}
            {collapsed.isHidden(hiddenKey) ? (
              <p className={styles.hidden}>{plural(tags.length, 'item')} hidden</p>
            ) : (
              <TagList gauges group={group} placeholder={`New ${name} item`} picks={picks} send={send} />
            )}
          </li>
        );
      })}
    </ul>
  );
}

/**
 * Builds the question from parts that fall away when they don't apply. With no items and no uses,
 * “Setup” gives: Delete “Setup”? It moves to Settings → Deleted. With 3 items, “ and its 3 items”
 * follows the name, and uses above 0 add what carriers says about them.
 */
function deleteQuestion(group: TagGroup, uses: number): string {
  const { name, tags } = group;
  const items = tags.length > 0 ? ` and its ${plural(tags.length, 'item')}` : '';
  const leaves = uses > 0 ? ` and leaves ${carriers(group, uses)} until restored` : '';
  return `Delete “${name}”${items}? It moves to Settings → Deleted${leaves}.`;
}

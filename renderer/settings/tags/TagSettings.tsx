/*
 * Loads the tag groups and shows them in foldable boxes, some with a single list and some with a
 * set of categories. Edits take one path: a component calls send, which passes the command to the
 * back end and replaces the loaded groups with those in the answer, so the boxes redraw from that.
 * Picks and fold states are held here and shared by the boxes, which lets one toolbar delete a
 * selection made across several lists.
 */
import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { MAX_SENT_NAME_LENGTH, type TagCommand, type TagGroup, type TagGroupKind } from '../../../shared/trades/tags';
import { plural } from '../../../shared/values/format';
import { useLoaded } from '../../kit/background/useLoaded';
import { AddLine } from '../rows/AddLine';
import { WhenLoaded } from '../rows/WhenLoaded';
import { CategoryList } from './CategoryList';
import { followRename } from './followRename';
import { SelectionToolbar } from './SelectionToolbar';
import { SingleChoice } from './SingleChoice';
import { TagBox } from './TagBox';
import { TagList } from './TagList';
import styles from './TagSettings.module.css';
import { useCollapsed } from './useCollapsed';
import { usePicks } from './usePicks';

/** Sends an edit; answers whether the journal took it. */
export type SendTagCommand = (command: TagCommand) => Promise<boolean>;

/** The lists that trades and trading days are tagged with. */
export function TagSettings() {
  const lists = useLoaded(kestrune.listTagGroups, []);
  const [refusal, setRefusal] = useState<string | null>(null);
  const [notice, setNotice] = useState<string | null>(null);
  // Before the lists have loaded there is nothing to pick from, so an empty list stands in.
  // Afterwards the picks are matched against the current groups on each render.
  const picks = usePicks(lists.value ?? []);
  const collapsed = useCollapsed();

  const send: SendTagCommand = async (command) => {
    const outcome = await kestrune.editTags(command);
    // Here lists.value still holds the groups from the render that made this function, so the old
    // name can be compared with the new one. If the answer still has the old name, followRename
    // returns without touching anything.
    if (command.type === 'renameTag') followRename(command.tagId, lists.value ?? [], outcome.groups);
    // Done for a refused edit as well, since both outcomes carry the groups.
    lists.setValue(outcome.groups);
    // An edit that is taken also clears the refusal left by an earlier one.
    setRefusal(outcome.ok ? null : outcome.message);
    setNotice(null);
    return outcome.ok;
  };
  // Deletes picked items and categories in one command. The count covers both kinds, so 3 items
  // and 1 category are announced as 4 items.
  const deletePicked = async () => {
    const { count } = picks;
    // After a refusal the picks stay ticked, ready for another try.
    if (!(await send({ type: 'deleteItems', tagIds: [...picks.tags], groupIds: [...picks.groups] }))) return;
    picks.clear();
    // Has to come after send, which takes down whatever notice is showing.
    setNotice(`Moved ${plural(count, 'item')} to Settings → Deleted.`);
  };

  // What both kinds of list are given. TagList uses only send and picks; collapsed is there for
  // the categories, which fold one by one.
  const shared = { send, picks, collapsed };
  // For a kind with one group: the first match is used, and without a match no box is drawn. The
  // kind doubles as the key for folding, and only strategies get the single-choice switch.
  const itemBox = (groups: readonly TagGroup[], kind: TagGroupKind, title: string, help: string, add: string) => {
    const group = groups.find((candidate) => candidate.kind === kind);
    return (
      group && (
        <TagBox
          title={title}
          help={help}
          count={plural(group.tags.length, 'item')}
          hiddenKey={kind}
          collapsed={collapsed}
          control={kind === 'strategy' && <SingleChoice group={group} send={send} />}
        >
          <TagList {...shared} group={group} placeholder={add} />
        </TagBox>
      )
    );
  };
  // For a kind with several groups, each being a category. Unlike itemBox it draws the box even
  // when there are none, so that the first can be added. Only a session category names its kind
  // when added; a checklist one leaves it out.
  const categoryBox = (groups: readonly TagGroup[], kind: 'checklist' | 'session', title: string, help: string) => {
    const categories = groups.filter((group) => group.kind === kind);
    return (
      <TagBox
        title={title}
        help={help}
        count={plural(categories.length, 'category', 'categories')}
        hiddenKey={kind}
        collapsed={collapsed}
      >
        <CategoryList {...shared} categories={categories} />
        <AddLine
          label="New category"
          maxLength={MAX_SENT_NAME_LENGTH}
          onAdd={(name) => send(kind === 'session' ? { type: 'addGroup', name, kind } : { type: 'addGroup', name })}
        />
      </TagBox>
    );
  };

  return (
    <>
      <div className={styles.above}>
        <div>
          {refusal && (
            <p role="alert" className={`error ${styles.note}`}>
              {refusal}
            </p>
          )}
          {notice && (
            <p role="status" className={styles.note}>
              {notice}
            </p>
          )}
          {picks.count > 0 && <SelectionToolbar picks={picks} onDelete={deletePicked} />}
        </div>
      </div>
      <WhenLoaded record={lists}>
        {(groups) => (
          <div className={styles.boxes}>
            <div>
              {itemBox(
                groups,
                'strategy',
                'Strategies',
                'Tag each trade with the strategy you used. Drag to reorder.',
                'New strategy',
              )}
              {itemBox(
                groups,
                'bias',
                'Daily bias',
                "Your read on the market for the day. Pick one in each day's session.",
                'New bias',
              )}
            </div>
            <div>
              {itemBox(
                groups,
                'pretrade',
                'Pre-trade checklist',
                'Things to confirm before you enter. Ticked per trade.',
                'New pre-trade item',
              )}
            </div>
            <div>
              {categoryBox(
                groups,
                'checklist',
                'Trade checklist',
                'Categories of tags for each trade. Make an item a gauge to score it, for example 7 out of 10.',
              )}
              {categoryBox(
                groups,
                'session',
                'Session checklist',
                'Categories of items you tick for each trading day, in its session. Gauges work here too.',
              )}
            </div>
          </div>
        )}
      </WhenLoaded>
    </>
  );
}

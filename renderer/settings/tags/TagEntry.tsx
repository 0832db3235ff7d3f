/*
 * Lays out one item of a list as a row, from its tick box and drag handle to its delete button.
 * The row holds no state: renames, gauge changes and restoring go out through send, while picking
 * and deleting are handed to the list above.
 */
import { Trash2 } from 'lucide-react';
import type { ComponentProps } from 'react';
import type { Tag } from '../../../shared/trades/tags';
import { IconButton } from '../../kit/buttons/IconButton';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { TickBox } from '../../kit/choices/TickBox';
import { classNames } from '../../kit/styles/classNames';
import { DragHandle } from './DragHandle';
import { EditableName } from './EditableName';
import { GaugeControls } from './GaugeControls';
import styles from './TagEntry.module.css';
import type { SendTagCommand } from './TagSettings';

type TagEntryProps = {
  tag: Tag;
  gauges: boolean;
  isPicked: boolean;
  onPick: () => void;
  /**
   * Name is left out because the row fills it in from the tag.
   */
  handle: Omit<ComponentProps<typeof DragHandle>, 'name'>;
  send: SendTagCommand;
  /**
   * Only a request: TagList looks up how often the item is used before anything is deleted.
   */
  onDelete: () => void;
};

export function TagEntry({ tag, gauges, isPicked, onPick, handle, send, onDelete }: TagEntryProps) {
  // A retired item keeps its row, with a badge and a Restore link that sends retired as false.
  const { id, name, retired } = tag;
  return (
    <div className={classNames(styles.entry, retired && styles.retired)}>
      <TickBox aria-label={`Select ${name}`} checked={isPicked} onChange={onPick} />
      <DragHandle name={name} {...handle} />
      <EditableName name={name} word="item" onSave={(next) => send({ type: 'renameTag', tagId: id, name: next })} />
      {retired && <span className="badge">Retired</span>}
      {gauges && <GaugeControls tag={tag} send={send} />}
      {retired && (
        <LinkButton aria-description={name} onClick={() => send({ type: 'setRetired', tagId: id, retired: false })}>
          Restore
        </LinkButton>
      )}
      <IconButton small icon={Trash2} label={`Delete ${name}`} title="Delete" onClick={onDelete} />
    </div>
  );
}

/*
 * A switch for the group's singleChoice setting. It keeps no state of its own: flipping it sends a
 * setSingleChoice command, and what it shows as checked comes from the group passed in.
 */
import type { TagGroup } from '../../../shared/trades/tags';
import { Switch } from '../../kit/choices/Switch';
import styles from './SingleChoice.module.css';
import type { SendTagCommand } from './TagSettings';

type SingleChoiceProps = { group: TagGroup; send: SendTagCommand };

export function SingleChoice({ group: { id, name, singleChoice }, send }: SingleChoiceProps) {
  return (
    <label className={styles.choice} title="Only one item from this list can be picked at a time">
      Single choice
      <Switch
        label={`Single choice for ${name}`}
        checked={singleChoice}
        onChange={(on) => send({ type: 'setSingleChoice', groupId: id, singleChoice: on })}
      />
    </label>
  );
}

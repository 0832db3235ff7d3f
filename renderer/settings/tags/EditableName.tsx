/*
 * Shows a name as a button that gives way to a text field when clicked; the field saves through
 * onSave, and its onEnd brings the button back.
 */
import { Pencil } from 'lucide-react';
import { useState } from 'react';
import { MAX_SENT_NAME_LENGTH } from '../../../shared/trades/tags';
import { SavedField } from '../../kit/fields/SavedField';
import { startHere } from '../../kit/focus/startHere';
import { CutText } from '../../kit/rows/CutText';
import styles from './EditableName.module.css';

type EditableNameProps = { name: string; word: 'category' | 'item'; onSave: (name: string) => Promise<boolean> };

/** A name that is changed where it stands. */
export function EditableName({ name, word, onSave }: EditableNameProps) {
  // The typed text lives in the field, which is mounted anew for each edit and gets the current
  // name. Text that differs from the name only by outer spaces is read as the name itself, so "
  // Setup " for "Setup" is no change; other text goes on untrimmed.
  const [editing, setEditing] = useState(false);
  const label = `Rename ${word}`;
  return (
    <>
      {/* It is still there to get the keyboard back. */}
      <button type="button" hidden={editing} title={label} className={styles.name} onClick={() => setEditing(true)}>
        <CutText>{name}</CutText>
        <Pencil aria-hidden />
      </button>
      {editing && (
        <SavedField
          ref={startHere}
          aria-label={label}
          className={styles.field}
          maxLength={MAX_SENT_NAME_LENGTH}
          stored={name}
          write={String}
          read={(text) => (text.trim() === name ? name : text)}
          onSave={onSave}
          whole
          onEnd={() => setEditing(false)}
        />
      )}
    </>
  );
}

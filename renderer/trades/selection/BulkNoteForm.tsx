/*
 * Shows the field and button for a note to many trades without keeping the text itself. Each
 * change goes up through `onTextChange` and comes back as `text`; `onAdd` carries no text, so the
 * parent sends the one it holds.
 */
import { Button } from '../../kit/buttons/Button';
import { TextArea } from '../../kit/fields/TextArea';
import { startHere } from '../../kit/focus/startHere';
import styles from './BulkNoteForm.module.css';

type BulkNoteFormProps = {
  text: string;
  onTextChange: (text: string) => void;
  /** "3 trades" */
  count: string;
  onAdd: () => void;
};

export function BulkNoteForm({ text, onTextChange, count, onAdd }: BulkNoteFormProps) {
  // Spaces and line breaks alone count as empty, which keeps the button disabled.
  const isEmpty = text.trim() === '';
  return (
    <div className={styles.form}>
      <TextArea
        ref={startHere}
        rows={4}
        aria-label="Note to add"
        placeholder="Note to add to each selected trade"
        value={text}
        onChange={(event) => onTextChange(event.target.value)}
        // Calls the note off, and then closes the menu.
        onKeyDown={({ key }) => key === 'Escape' && onTextChange('')}
      />
      <p className="small muted">Added after any notes the trades already have.</p>
      <Button kind="primary" disabled={isEmpty} title={isEmpty ? 'Write a note first' : undefined} onClick={onAdd}>
        Add to {count}
      </Button>
    </div>
  );
}

import { useState } from 'react';
import { Button } from '../../kit/buttons/Button';
import { startHere } from '../../kit/focus/startHere';
import styles from './BulkNoteForm.module.css';

type BulkNoteFormProps = {
  text: string;
  onTextChange: (text: string) => void;
  /** "3 trades" */
  count: string;
  /** Answers whether the note was added. */
  onAdd: (text: string) => Promise<boolean>;
  onAdded: () => void;
};

export function BulkNoteForm({ text, onTextChange, count, onAdd, onAdded }: BulkNoteFormProps) {
  const [isAdding, setAdding] = useState(false);
  const isEmpty = text.trim() === '';
  const add = async () => {
    setAdding(true);
    if (await onAdd(text)) {
      onTextChange('');
      onAdded();
    } else {
      setAdding(false);
    }
  };

  return (
    <div className={styles.form}>
      <textarea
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
      <Button
        kind="primary"
        disabled={isAdding || isEmpty}
        title={isEmpty ? 'Write a note first' : undefined}
        onClick={add}
      >
        Add to {count}
      </Button>
    </div>
  );
}

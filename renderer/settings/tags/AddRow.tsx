/*
 * Keeps the typed text in its own state and hands it to onAdd when the form is submitted. The
 * answer decides what follows: true empties the field, false leaves the text in it.
 */
import { useState } from 'react';
import { MAX_SENT_NAME_LENGTH } from '../../../shared/trades/tags';
import { Button } from '../../kit/controls/Button';
import styles from './AddRow.module.css';

type AddRowProps = { placeholder: string; onAdd: (name: string) => Promise<boolean> };

/** Adds an entry to a list; a name that is refused stays to be mended. */
export function AddRow({ placeholder, onAdd }: AddRowProps) {
  const [text, setText] = useState('');
  // Spaces alone count as empty, but onAdd gets the text untrimmed.
  const isEmpty = text.trim() === '';
  return (
    <form
      className={styles.add}
      onSubmit={async (event) => {
        // Must come before the await, or the browser would already have submitted the form itself
        // and loaded the page anew.
        event.preventDefault();
        if (!isEmpty && (await onAdd(text))) setText('');
      }}
    >
      <input
        type="text"
        aria-label={placeholder}
        placeholder={placeholder}
        maxLength={MAX_SENT_NAME_LENGTH}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <Button type="submit" disabled={isEmpty}>
        Add
      </Button>
    </form>
  );
}

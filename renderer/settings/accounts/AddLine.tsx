import { useState } from 'react';
import { Button } from '../../kit/controls/Button';
import styles from './AddLine.module.css';

type AddLineProps = {
  label: string;
  placeholder?: string;
  maxLength: number;
  /** Answers whether it was taken; what was not stays in the field, to be mended. */
  onAdd: (text: string) => boolean | Promise<boolean>;
};

/** A field for a new entry of the list above it. */
export function AddLine({ label, placeholder = label, maxLength, onAdd }: AddLineProps) {
  const [text, setText] = useState('');
  const add = async () => {
    if (await onAdd(text)) setText('');
  };
  return (
    <div className={styles.line}>
      <input
        type="text"
        aria-label={label}
        placeholder={placeholder}
        maxLength={maxLength}
        value={text}
        onChange={(event) => setText(event.target.value)}
        onKeyDown={(event) => {
          if (event.key === 'Enter') void add();
        }}
      />
      <Button disabled={text.trim() === ''} onClick={add}>
        Add
      </Button>
    </div>
  );
}

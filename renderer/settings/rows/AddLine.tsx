import { useRef, useState } from 'react';
import { Button } from '../../kit/buttons/Button';
import { sendText } from '../../kit/fields/sendText';
import styles from './AddLine.module.css';

type AddLineProps = {
  label: string;
  placeholder?: string;
  maxLength: number;
  /** Answers whether it was taken; what was not comes back to the field, to be mended. */
  onAdd: (text: string) => boolean | Promise<boolean>;
};

/** A field for a new entry of the list above it. */
export function AddLine({ label, placeholder = label, maxLength, onAdd }: AddLineProps) {
  const [text, setText] = useState('');
  const [refused, setRefused] = useState<string | null>(null);
  const field = useRef<HTMLInputElement>(null);
  const isEmpty = text.trim() === '';
  const add = async (entry: string) => {
    const isTaken = await onAdd(entry);
    setRefused(isTaken ? null : entry);
    return isTaken;
  };
  return (
    <form
      className={styles.line}
      onSubmit={(event) => {
        event.preventDefault();
        // The next entry, also after a press on the button, which is disabled until one is typed.
        field.current?.focus();
        if (!isEmpty) void sendText(text, setText, add);
      }}
    >
      <input
        ref={field}
        type="text"
        aria-label={label}
        placeholder={placeholder}
        maxLength={maxLength}
        aria-invalid={text === refused || undefined}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <Button type="submit" disabled={isEmpty} title={isEmpty ? 'Nothing is typed yet' : undefined}>
        Add
      </Button>
    </form>
  );
}

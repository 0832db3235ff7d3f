import { useState } from 'react';
import { typedNumber } from '../../../shared/values/typedNumber';
import { Button } from '../../kit/buttons/Button';
import { startHere } from '../../kit/focus/startHere';
import styles from './TradeValues.module.css';

type NewValueProps = { onAdd: (name: string, value: number) => void; onCancel: () => void };

export function NewValue({ onAdd, onCancel }: NewValueProps) {
  const [name, setName] = useState('');
  const [text, setText] = useState('');
  const number = typedNumber(text);
  const isReady = name.trim() !== '' && number !== undefined;
  return (
    <form
      className={styles.new}
      onSubmit={(event) => {
        event.preventDefault();
        if (isReady) onAdd(name, number);
      }}
    >
      <input
        ref={startHere}
        className={styles.name}
        aria-label="Value name"
        placeholder="Name (e.g. RSI)"
        value={name}
        onChange={({ target }) => setName(target.value)}
      />
      <input
        className={styles.number}
        aria-label="Number"
        placeholder="Number"
        inputMode="decimal"
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <Button type="submit" disabled={!isReady}>
        Add
      </Button>
      <Button kind="quiet" onClick={onCancel}>
        Cancel
      </Button>
    </form>
  );
}

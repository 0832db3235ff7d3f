/*
 * A small form that takes a name and a number and offers them to `onAdd`, on submit or as a last
 * save. Both ways run through `add`, and the `isDone` ref keeps a value from being added twice or
 * after Cancel.
 */
import { useRef, useState } from 'react';
import { RequestError } from '../../../bridge/requestError';
import { typedNumber } from '../../../shared/values/typedNumber';
import { Button } from '../../kit/buttons/Button';
import { useLastSave } from '../../kit/fields/useLastSave';
import { startHere } from '../../kit/focus/startHere';
import styles from './TradeValues.module.css';

type NewValueProps = {
  /** Answers whether the value was taken. */
  onAdd: (name: string, value: number) => Promise<boolean>;
  /** After it was added or called off. */
  onEnd: () => void;
};

/** Adds the value too when the trader goes on to another trade. */
export function NewValue({ onAdd, onEnd }: NewValueProps) {
  const [name, setName] = useState('');
  const [text, setText] = useState('');
  const form = useRef<HTMLFormElement>(null);
  // A ref and not state, so that a second call sees the change at once, without waiting for a
  // render.
  const isDone = useRef(false);
  const number = typedNumber(text);
  // Compared with undefined, so that a typed 0 counts as a number.
  const isReady = name.trim() !== '' && number !== undefined;

  const add = async () => {
    if (!isReady || isDone.current) return;
    // Not once more while it is under way.
    isDone.current = true;
    let isTaken = false;
    try {
      isTaken = await onAdd(name, number);
    } finally {
      // A refusal or a thrown error leaves the form ready for another try; only a taken value
      // closes it for good.
      isDone.current = isTaken;
    }
    if (isTaken) onEnd();
    // The form that would say why has gone.
    else if (!form.current) throw new RequestError('setTradeValue', `“${name}” was refused`);
  };
  useLastSave(add);

  return (
    <form
      ref={form}
      className={styles.new}
      onSubmit={(event) => {
        event.preventDefault();
        void add();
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
      <Button
        kind="quiet"
        onClick={() => {
          // Set before `onEnd`, which may take the form away and so set off the last save; the
          // cancelled value would then be added after all.
          isDone.current = true;
          onEnd();
        }}
      >
        Cancel
      </Button>
    </form>
  );
}

import { type ChangeEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { useLastSave } from './useLastSave';

export type SavedTextOptions<Value> = {
  stored: Value;
  /** How the field shows a value. */
  write: (value: Value) => string;
  /** What a text means; undefined refuses it. */
  read: (text: string) => Value | undefined;
  /**
   * Gets a value that differs from the stored one. The field shows it until the answer is there; the answer `false`
   * leaves it in the field, to be mended.
   */
  onSave: (value: Value) => unknown;
  /**
   * Hands on each valid entry while it is being typed, not only when the field is left. What was stored before comes back
   * with the end of a refused entry: its first digits would otherwise stay, 2 of "25" where 20 is the most.
   */
  atOnce?: boolean;
  /** Leaves a refused entry in the field in place of putting the stored value back. */
  keepRefused?: boolean;
  /** For a field that stands only while it is edited, as for a new name: saved, left as it was, or called off. */
  onEnd?: () => void;
};

export type SavedText = {
  text: string;
  /** What is being typed would not be taken. */
  refused: boolean;
  /** Takes a text as if it were typed. */
  enter: (text: string) => void;
  /** For the field itself. */
  props: {
    value: string;
    onChange: (event: ChangeEvent<HTMLInputElement>) => void;
    onBlur: () => void;
    onKeyDown: (event: KeyboardEvent<HTMLInputElement>) => void;
  };
};

/** The text of a field that saves when it is left. Enter leaves it, Escape puts the stored value back. */
export function useSavedText<Value>(options: SavedTextOptions<Value>): SavedText {
  // What the trader typed, from the first key until it is dealt with; it shows in place of the stored value.
  const [typed, setTyped] = useState<string | null>(null);
  // Ahead of the drawing: a key and the blur that follows it come at once.
  const pending = useRef<string | null>(null);
  /** What was stored when the typing began. */
  const before = useRef(options.stored);
  /** The field while it saves after Enter: a refused entry gets the keyboard back. */
  const leftByEnter = useRef<HTMLInputElement | null>(null);
  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });

  const type = (text: string | null) => {
    if (pending.current === null) before.current = latest.current.stored;
    pending.current = text;
    setTyped(text);
  };

  /** After a refused text: undoes what was handed on of its beginning. */
  const putBack = () => {
    const { atOnce, stored, onSave } = latest.current;
    if (atOnce && !Object.is(stored, before.current)) onSave(before.current);
  };

  const save = async (): Promise<boolean> => {
    const text = pending.current;
    if (text === null) return true;
    const { read, onSave, keepRefused } = latest.current;
    const value = read(text);
    if (value === undefined && keepRefused) return false;
    pending.current = null;
    if (value === undefined) putBack();
    let isTaken = true;
    try {
      if (value !== undefined && isNews(latest.current, text, value)) isTaken = (await onSave(value)) !== false;
    } finally {
      // Unless the trader is typing again.
      if (pending.current === null) {
        if (isTaken) setTyped(null);
        else pending.current = text;
      }
    }
    return isTaken;
  };

  useLastSave(save);

  const enter = (entry: string) => {
    type(entry);
    const value = options.atOnce ? options.read(entry) : undefined;
    if (value !== undefined && isNews(options, entry, value)) options.onSave(value);
  };
  const text = typed ?? options.write(options.stored);
  return {
    text,
    refused: typed !== null && options.read(typed) === undefined,
    enter,
    props: {
      value: text,
      onChange: ({ target }) => enter(target.value),
      async onBlur() {
        const field = leftByEnter.current;
        leftByEnter.current = null;
        if (await save()) latest.current.onEnd?.();
        // Unless the trader has gone on elsewhere meanwhile.
        else if (document.activeElement === document.body) field?.focus();
      },
      onKeyDown(event) {
        if (event.key === 'Enter') {
          // A button that gets the keyboard back would be pressed by the same key.
          event.preventDefault();
          leftByEnter.current = event.currentTarget;
          event.currentTarget.blur();
        }
        if (event.key !== 'Escape') return;
        if (pending.current !== null && options.read(pending.current) === undefined) putBack();
        type(null);
        if (!options.onEnd) return;
        event.preventDefault();
        options.onEnd();
      },
    },
  };
}

/** A value may be shown shorter than it is: its own text typed anew changes nothing. */
function isNews<Value>({ stored, write }: SavedTextOptions<Value>, text: string, value: Value): boolean {
  return !Object.is(value, stored) && text !== write(stored);
}

import { type ChangeEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useLastSave } from './useLastSave';
import { isTypedAnew } from './useSelectOnPress';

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
  /**
   * Half of it would do harm, "Apex" of "Apex 50K" or 3 of the last 30 backups, or only the journal can tell whether it
   * is valid: it waits for its end, also while the trader looks at another window.
   */
  whole?: boolean;
  /** For a field that stands only while it is edited, as for a new name: saved, left as it was, or called off. */
  onEnd?: () => void;
};

export type SavedText = {
  text: string;
  /** What is being typed would not be taken. */
  refused: boolean;
  /** It was saved as it stands, and the answer was `false`. */
  turnedDown: boolean;
  /** Takes a text as if it were typed. */
  enter: (text: string) => void;
  /** For the field itself. */
  props: {
    value: string;
    'data-at-once': true | undefined;
    onChange: (event: ChangeEvent<HTMLInputElement>) => void;
    onBlur: () => void;
    onKeyDown: (event: KeyboardEvent<HTMLInputElement>) => void;
  };
};

type Typing<Value> = {
  text: string;
  /** What was stored before a beginning of the text was handed on. */
  before?: { value: Value };
};

/**
 * The text of a field that saves when it is left. Enter leaves it, Escape puts the stored value back. A look at another
 * window doesn't leave it: a valid entry counts meanwhile, and the typing goes on where it was.
 */
export function useSavedText<Value>(options: SavedTextOptions<Value>): SavedText {
  // What the trader typed, from the first key until it is dealt with; it shows in place of the stored value.
  const [typed, setTyped] = useState<string | null>(null);
  const [turnedDown, setTurnedDown] = useState<string | null>(null);
  // Ahead of the drawing: a key and the blur that follows it come at once.
  const typing = useRef<Typing<Value> | null>(null);
  /** The field while it saves after Enter: a refused entry gets the keyboard back. */
  const leftByEnter = useRef<HTMLInputElement | null>(null);
  const latest = useRef(options);
  useEffect(() => {
    latest.current = options;
  });

  /** Lets a valid entry count while it is being typed. */
  const handOn = () => {
    if (typing.current === null) return;
    const { text, before } = typing.current;
    const { read, stored, onSave } = latest.current;
    const value = read(text);
    if (value === undefined || !isNews(latest.current, text, value)) return;
    typing.current = { text, before: before ?? { value: stored } };
    onSave(value);
  };

  /** Undoes what was handed on of the text. */
  const putBack = () => {
    if (!typing.current?.before) return;
    const { text, before } = typing.current;
    typing.current = { text };
    latest.current.onSave(before.value);
  };

  const save = async (): Promise<boolean> => {
    const left = typing.current;
    if (left === null) return true;
    const { text } = left;
    const { read, onSave, keepRefused } = latest.current;
    const value = read(text);
    if (value === undefined) {
      putBack();
      if (keepRefused) return false;
    }
    typing.current = null;
    let isTaken = true;
    try {
      if (value !== undefined && isNews(latest.current, text, value)) isTaken = (await onSave(value)) !== false;
    } finally {
      // Unless the trader is typing again.
      if (typing.current === null) {
        if (isTaken) setTyped(null);
        else typing.current = left;
        setTurnedDown(isTaken ? null : text);
      }
    }
    return isTaken;
  };

  useLastSave(save);

  const enter = (entry: string) => {
    typing.current = { ...typing.current, text: entry };
    setTyped(entry);
    if (options.atOnce) handOn();
  };
  const text = typed ?? options.write(options.stored);
  return {
    text,
    refused: typed !== null && options.read(typed) === undefined,
    turnedDown: typed !== null && typed === turnedDown,
    enter,
    props: {
      value: text,
      'data-at-once': options.atOnce || undefined,
      onChange: ({ target }) => enter(target.value),
      async onBlur() {
        // Another window is in front.
        if (!document.hasFocus()) {
          if (!options.whole && text.trim() !== '') handOn();
          return;
        }
        const field = leftByEnter.current;
        leftByEnter.current = null;
        if (await save()) latest.current.onEnd?.();
        // Unless the trader has gone on elsewhere meanwhile.
        else if (document.activeElement === document.body) field?.focus();
      },
      onKeyDown(event) {
        const field = event.currentTarget;
        if (event.key === 'Enter') {
          // A button that gets the keyboard back would be pressed by the same key.
          event.preventDefault();
          leftByEnter.current = field;
          field.blur();
        }
        if (event.key !== 'Escape') return;
        // What each key has handed on stays, in menus that Escape closes.
        if (!options.atOnce || options.read(text) === undefined) putBack();
        typing.current = null;
        flushSync(() => setTyped(null));
        // What is typed next would join the stored value.
        if (isTypedAnew(field)) field.select();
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

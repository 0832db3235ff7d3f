import { type ComponentProps, useRef } from 'react';
import { useSavedText } from './useSavedText';

type NumberInputProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange' | 'onBlur' | 'ref'> & {
  stored: number | null;
  /** What a typed number means, null for an empty field; undefined refuses it. */
  read: (text: string) => number | null | undefined;
  onSave: (value: number | null) => void;
};

/** A number that is handed on while it is being typed; the arrow keys change it by its step. */
export function NumberInput({ stored, read, onSave, ...rest }: NumberInputProps) {
  const box = useRef<HTMLInputElement>(null);
  const { props } = useSavedText<number | null>({
    stored,
    write: (value) => `${value ?? ''}`,
    // The browser's own number box tells of a lone "-" as if it were empty.
    read: (text) => (box.current?.validity.badInput ? undefined : read(text)),
    onSave,
    atOnce: true,
  });
  return (
    <input
      {...rest}
      {...props}
      ref={box}
      type="number"
      onBlur={({ target }) => {
        props.onBlur();
        if (target.validity.badInput) target.value = '';
      }}
      // The wheel would change the number when the trader only wants to scroll on.
      onWheel={(event) => event.currentTarget.blur()}
    />
  );
}

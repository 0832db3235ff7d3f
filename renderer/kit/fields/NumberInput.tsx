import type { ComponentProps } from 'react';
import { SpinBox } from './SpinBox';
import { useSavedText } from './useSavedText';

type NumberInputProps = Omit<ComponentProps<typeof SpinBox>, 'value' | 'number' | 'onText' | 'onBlur' | 'onKeyDown'> & {
  stored: number | null;
  /** What a typed number means, null for an empty field; undefined refuses it. */
  read: (text: string) => number | null | undefined;
  onSave: (value: number | null) => void;
};

/** A number that is handed on while it is being typed; the arrow keys change it by its step. */
export function NumberInput({ stored, read, onSave, ...rest }: NumberInputProps) {
  const write = (value: number | null) => `${value ?? ''}`;
  const { text, enter, props } = useSavedText<number | null>({ stored, write, read, onSave, atOnce: true });
  const { onChange: _, ...box } = props;
  return <SpinBox {...rest} {...box} number={read(text) ?? stored} onText={enter} />;
}

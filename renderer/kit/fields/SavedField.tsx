/*
 * Splits its props between `useSavedText`, which does the reading and saving, and the input, which
 * gets the rest.
 */
import type { ComponentProps } from 'react';
import { type SavedTextOptions, useSavedText } from './useSavedText';

type SavedFieldProps<Value> = SavedTextOptions<Value> &
  Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'onBlur' | 'onKeyDown'>;

/** A field that saves when it is left. */
export function SavedField<Value>(props: SavedFieldProps<Value>) {
  const { stored, write, read, onSave, atOnce, keepRefused, whole, onEnd, ...rest } = props;
  const field = useSavedText({ stored, write, read, onSave, atOnce, keepRefused, whole, onEnd });
  // A text turned down is marked in any case, one merely refused just where `keepRefused` is set.
  const isInvalid = field.turnedDown || (keepRefused && field.refused);
  return <input type="text" aria-invalid={isInvalid || undefined} {...rest} {...field.props} />;
}

/*
 * Joins a text input with its label, help and error, and hands its parent the typed text instead
 * of the event.
 */
import type { ComponentProps } from 'react';
import { FormField } from '../../kit/fields/FormField';

type TextFieldProps = Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange'> & {
  label: string;
  help?: string;
  error?: string | undefined;
  span?: number;
  value: string;
  onChange: (text: string) => void;
};

export function TextField({ label, help, error, span, value, onChange, ...rest }: TextFieldProps) {
  // The order of the spreads matters: rest may replace autoComplete, but the field's marks, the
  // type, the value and onChange come later and win.
  return (
    <FormField label={label} help={help} error={error ?? null} {...(span && { span })}>
      {(marks) => (
        <input
          autoComplete="off"
          data-typed-anew
          {...rest}
          {...marks}
          type="text"
          value={value}
          onChange={(event) => onChange(event.target.value)}
        />
      )}
    </FormField>
  );
}

/** A text field for an amount or a price. */
export function NumberField(props: TextFieldProps) {
  // Only the keyboard hint differs; the value stays text, and parsing is left to the form.
  return <TextField {...props} inputMode="decimal" />;
}

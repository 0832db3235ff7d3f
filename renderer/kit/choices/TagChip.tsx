import { Check } from 'lucide-react';
import type { ComponentProps } from 'react';
import { classNames } from '../styles/classNames';
import styles from './TagChip.module.css';

type TagChipProps = ComponentProps<'button'> & { pressed: boolean; retired?: boolean };

/** An item that can be put on a record: outlined while off, ticked while on, struck through once retired. */
export function TagChip({ pressed, retired = false, className, children, ...rest }: TagChipProps) {
  return (
    <button
      type="button"
      {...rest}
      aria-pressed={pressed}
      className={classNames(styles.tag, pressed && styles.on, retired && styles.retired, className)}
    >
      {pressed && <Check aria-hidden />}
      {children}
    </button>
  );
}

type TagFieldProps = ComponentProps<'label'> & { on: boolean };

/** The same chip around a small field, for an item that takes a number. */
export function TagField({ on, className, children, ...rest }: TagFieldProps) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the caller's content holds the field
    <label {...rest} className={classNames(styles.tag, on && styles.on, className)}>
      {children}
    </label>
  );
}

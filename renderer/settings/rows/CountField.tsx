import { isWholeNumber } from '../../../shared/values/checks';
import { SavedField } from '../../kit/controls/SavedField';
import styles from './CountField.module.css';

type CountFieldProps = { label: string; max: number; stored: number; onSave: (count: number) => unknown };

/** A whole number from 1 up; anything else gives way to the stored one when the field is left. */
export function CountField({ label, max, stored, onSave }: CountFieldProps) {
  return (
    <SavedField
      aria-label={label}
      inputMode="numeric"
      className={styles.count}
      stored={stored}
      write={String}
      read={(text) => {
        const count = Number(text);
        return /^\d+$/.test(text.trim()) && isWholeNumber(count, 1, max) ? count : undefined;
      }}
      onSave={onSave}
    />
  );
}

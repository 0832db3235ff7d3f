import { isWholeNumber } from '../../../shared/values/checks';
import { typedNumber } from '../../../shared/values/typedNumber';
import { SavedField } from '../../kit/fields/SavedField';
import styles from './CountField.module.css';

type CountFieldProps = {
  label: string;
  /** 0 lets the field be emptied too, which means 0. */
  min?: 0 | 1;
  max: number;
  stored: number;
  onSave: (count: number) => unknown;
};

/** A whole number; what isn't one gives way to the stored one when the field is left. */
export function CountField({ label, min = 1, max, stored, onSave }: CountFieldProps) {
  return (
    <SavedField
      aria-label={label}
      inputMode="numeric"
      className={styles.count}
      stored={stored}
      write={String}
      read={(text) => {
        const count = text.trim() === '' ? 0 : typedNumber(text);
        return isWholeNumber(count, min, max) ? count : undefined;
      }}
      onSave={onSave}
      whole
    />
  );
}

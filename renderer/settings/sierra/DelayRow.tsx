/*
 * Shows one settings row whose field writes the stored seconds as text and reads typed text back
 * through readDelay, which gives tenths of a second, or undefined for text that is no delay, such
 * as "soon".
 */
import { SavedField } from '../../kit/fields/SavedField';
import { SettingRow } from '../../kit/rows/SettingRow';
import styles from './DelayRow.module.css';
import { readDelay } from './readDelay';

type DelayRowProps = { label: string; help: string; stored: number; onSave: (seconds: number) => unknown };

/** How many seconds the study waits before it takes a screenshot. */
export function DelayRow({ label, help, stored, onSave }: DelayRowProps) {
  return (
    <SettingRow label={label} help={help}>
      <SavedField
        aria-label={label}
        inputMode="decimal"
        className={styles.delay}
        stored={stored}
        write={String}
        read={readDelay}
        onSave={onSave}
      />
      sec
    </SettingRow>
  );
}

import type { ReactNode } from 'react';
import { classNames } from '../styles/classNames';
import { SettingHelp } from './SettingHelp';
import styles from './SettingRow.module.css';

export type SettingRowProps = {
  label: string;
  help?: ReactNode;
  more?: string;
  /** Why the entry is refused; it takes the help's place. */
  error?: string | null;
  /** What the setting holds or is doing at present, under the help. */
  below?: ReactNode;
  /** For a control of many lines: the words stay beside its first. */
  tall?: boolean;
  children: ReactNode;
};

/** One row of settings: what it is and does at the left, its control at the right edge. */
export function SettingRow({ label, help, more, error, below, tall = false, children }: SettingRowProps) {
  return (
    // The finder looks a setting up by the text of its label and lights the row around it.
    <div className={classNames(styles.row, tall && styles.tall)} data-setting-row>
      <div className={styles.words}>
        <span data-setting-label>{label}</span>
        {error ? (
          <p role="alert" className={`${styles.help} error`}>
            {error}
          </p>
        ) : (
          help && <SettingHelp more={more}>{help}</SettingHelp>
        )}
        {below}
      </div>
      <div className={styles.control}>{children}</div>
    </div>
  );
}

import type { ReactNode } from 'react';
import { SettingHelp } from './SettingHelp';
import styles from './SettingRow.module.css';

export type SettingRowProps = {
  label: string;
  help: ReactNode;
  more?: string;
  /** Why the entry is refused; it takes the help's place. */
  error?: string | null;
  children: ReactNode;
};

/** One row of settings: what it is and does at the left, its control at the right edge. */
export function SettingRow({ label, help, more, error, children }: SettingRowProps) {
  return (
    // The finder looks a setting up by the text of its label and lights the row around it.
    <div className={styles.row} data-setting-row>
      <div className={styles.words}>
        <span data-setting-label>{label}</span>
        {error ? (
          <p role="alert" className={`${styles.help} error`}>
            {error}
          </p>
        ) : (
          <SettingHelp more={more}>{help}</SettingHelp>
        )}
      </div>
      <div className={styles.control}>{children}</div>
    </div>
  );
}

import type { ReactNode } from 'react';
import { SettingHelp } from './SettingHelp';
import styles from './SettingRow.module.css';

export type SettingRowProps = { label: string; help: ReactNode; more?: string; children: ReactNode };

/** One row of settings: what it is and does at the left, its control at the right edge. */
export function SettingRow({ label, help, more, children }: SettingRowProps) {
  return (
    // The finder looks a setting up by the text of its label and lights the row around it.
    <div className={styles.row} data-setting-row>
      <div className={styles.words}>
        <span data-setting-label>{label}</span>
        <SettingHelp more={more}>{help}</SettingHelp>
      </div>
      <div className={styles.control}>{children}</div>
    </div>
  );
}

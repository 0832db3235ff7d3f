import type { ReactNode } from 'react';
import { MoreInfo } from '../messages/MoreInfo';
import { classNames } from '../styles/classNames';
import styles from './SettingRow.module.css';

export type SettingHelpProps = { children: ReactNode; more?: string; className?: string };

/** What a setting does, in a line; `more` holds what only some want to read. */
export function SettingHelp({ children, more, className = '' }: SettingHelpProps) {
  return (
    <p className={classNames(styles.help, className)}>
      {children}
      {more && <MoreInfo text={more} />}
    </p>
  );
}

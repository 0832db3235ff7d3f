import type { ReactNode } from 'react';
import { classNames } from '../../kit/styles/classNames';
import styles from './CardLine.module.css';

/** What isn't a row of a settings card but stands in line with them, such as a question. */
export function CardLine({ children }: { children: ReactNode }) {
  return <div className={styles.line}>{children}</div>;
}

/** What came of the latest action of a card. */
export function CardMessage({ failed = false, children }: { failed?: boolean; children: ReactNode }) {
  return (
    <p role={failed ? 'alert' : 'status'} className={classNames(styles.line, failed && 'error')}>
      {children}
    </p>
  );
}

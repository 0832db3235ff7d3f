import type { ReactNode } from 'react';
import styles from './ContentArea.module.css';

/** Where the page itself stands and scrolls. */
export function ContentArea({ children }: { children: ReactNode }) {
  return <main className={styles.content}>{children}</main>;
}

import type { ReactNode } from 'react';
import { useFitsWithoutScroll } from '../../kit/useFitsWithoutScroll';
import styles from './ContentArea.module.css';

/** Where the page itself stands and scrolls. */
export function ContentArea({ children }: { children: ReactNode }) {
  return (
    <main ref={useFitsWithoutScroll()} className={styles.content}>
      {children}
    </main>
  );
}

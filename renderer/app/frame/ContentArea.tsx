import type { ReactNode } from 'react';
import styles from './ContentArea.module.css';
import { useFitsWithoutScroll } from './useFitsWithoutScroll';

/** Where the page itself stands and scrolls. */
export function ContentArea({ children }: { children: ReactNode }) {
  return (
    <main ref={useFitsWithoutScroll()} className={styles.content}>
      {children}
    </main>
  );
}

import type { ReactNode } from 'react';
import styles from './MoneyBox.module.css';

/** A dollar sign in front of what is typed. */
export function MoneyBox({ money, children }: { money: boolean; children: ReactNode }) {
  return (
    <span className={styles.box}>
      {money && <span aria-hidden>$</span>}
      {children}
    </span>
  );
}

/*
 * Frames a group of samples as a section whose heading and accessible name are the same title.
 */
import type { ReactNode } from 'react';
import styles from './PartsPage.module.css';

export function Part({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className={styles.part} aria-label={title}>
      <h2>{title}</h2>
      <div className={styles.row}>{children}</div>
    </section>
  );
}

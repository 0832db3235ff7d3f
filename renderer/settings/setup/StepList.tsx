import type { ReactNode } from 'react';
import styles from './StepList.module.css';

type StepListProps = {
  /** What stands before each line; its number when left out. */
  labels?: readonly string[];
  lines: readonly ReactNode[];
};

/** The lines of a step: what follows, what to do, or what was chosen. */
export function StepList({ labels, lines }: StepListProps) {
  return (
    <ol className={styles.list}>
      {lines.map((line, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a step never change their places
        <li key={place}>
          <span className={labels ? styles.label : styles.number}>{labels ? labels[place] : place + 1}</span>
          <span>{line}</span>
        </li>
      ))}
    </ol>
  );
}

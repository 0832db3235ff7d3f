import type { ReactNode } from 'react';
import styles from './FormField.module.css';

/** Rows of twelve columns for the fields of a form; one without a `span` takes a whole row. */
export function FormFields({ children }: { children: ReactNode }) {
  return <div className={styles.fields}>{children}</div>;
}

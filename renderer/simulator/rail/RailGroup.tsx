/*
 * Ties a section to its heading by a generated id, so that assistive technology announces the
 * group by its title.
 */
import { type ReactNode, useId } from 'react';
import styles from './RulesRail.module.css';

/** Rules that belong together, under their name. */
export function RailGroup({ title, children }: { title: string; children: ReactNode }) {
  const id = useId();
  return (
    <section className={styles.group} aria-labelledby={id}>
      <h3 id={id}>{title}</h3>
      {children}
    </section>
  );
}

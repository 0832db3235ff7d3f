/*
 * Draws a titled card whose help, control and content give way to a short count while it is
 * folded. The fold state lives in the collapsed object passed in, which this box reads and its
 * button receives.
 */
import type { ReactNode } from 'react';
import { CollapseButton } from './CollapseButton';
import styles from './TagBox.module.css';
import type { Collapsed } from './useCollapsed';

type TagBoxProps = {
  title: string;
  help: string;
  /** What a folded box holds. */
  count: string;
  /**
   * Has to differ between boxes that share one collapsed object, or folding one would fold the
   * other too.
   */
  hiddenKey: string;
  collapsed: Collapsed;
  control?: ReactNode;
  children: ReactNode;
};

/** A titled box of lists that can be folded up. */
export function TagBox({ title, help, count, hiddenKey, collapsed, control, children }: TagBoxProps) {
  // Folding unmounts the children, so state kept inside them starts afresh on unfolding.
  const isHidden = collapsed.isHidden(hiddenKey);
  return (
    <section className={`card ${styles.box}`} aria-label={title}>
      <header>
        <CollapseButton name={title} hiddenKey={hiddenKey} collapsed={collapsed} />
        <h2 data-card-title>{title}</h2>
        {isHidden ? <span className="muted">{count}</span> : control}
      </header>
      {!isHidden && (
        <>
          <p className={styles.help}>{help}</p>
          {children}
        </>
      )}
    </section>
  );
}

import type { Ref } from 'react';
import type { PageInfo } from '../../journal/pages';
import styles from './TopBar.module.css';
import { TOP_BAR_ID } from './usePageAreaVars';

type TopBarProps = { page: PageInfo; slotRef: Ref<HTMLDivElement>; divider: boolean };

export function TopBar({ page, slotRef, divider }: TopBarProps) {
  return (
    <header id={TOP_BAR_ID} className={divider ? `${styles.bar} ${styles.divided}` : styles.bar}>
      <h1 className="sr-only">{page.label}</h1>
      <div ref={slotRef} className={styles.slot} />
    </header>
  );
}

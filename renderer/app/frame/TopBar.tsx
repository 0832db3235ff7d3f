/*
 * Draws the head of a page: its label as a heading for screen readers alone, and an empty box
 * whose element goes to the caller through slotRef. Its id lets usePageAreaVars measure its lower
 * edge.
 */
import type { Ref } from 'react';
import { findPage, type PageId } from '../../journal/pages';
import { classNames } from '../../kit/styles/classNames';
import styles from './TopBar.module.css';
import { TOP_BAR_ID } from './usePageAreaVars';

type TopBarProps = { page: PageId; slotRef: Ref<HTMLDivElement> };

export function TopBar({ page, slotRef }: TopBarProps) {
  return (
    <header id={TOP_BAR_ID} className={classNames(styles.bar, page !== 'settings' && styles.divided)}>
      <h1 className="sr-only">{findPage(page).label}</h1>
      <div ref={slotRef} className={styles.slot} />
    </header>
  );
}

/*
 * Draws a titled card around its children. The title serves three times: as the heading, as the
 * accessible name and as the value of the `GUIDE_NAME` attribute, so changing it changes all
 * three.
 */
import type { ReactNode } from 'react';
import { GUIDE_NAME } from '../../kit/scrollGuide/guideMarks';
import { classNames } from '../../kit/styles/classNames';
import styles from './TimingPane.module.css';

type TimingPaneProps = { title: string; className?: string; children: ReactNode };

/** A card of the section with its own title. */
export function TimingPane({ title, className, children }: TimingPaneProps) {
  return (
    <section
      aria-label={title}
      className={classNames('card pane', styles.pane, className)}
      {...{ [GUIDE_NAME]: title }}
    >
      <header>
        <h3>{title}</h3>
      </header>
      {children}
    </section>
  );
}

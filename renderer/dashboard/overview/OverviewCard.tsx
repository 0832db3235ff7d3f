import type { ReactNode } from 'react';
import { dashKey } from '../../journal/dashKey';
import { classNames } from '../../kit/styles/classNames';
import styles from './OverviewCard.module.css';

type OverviewCardProps = {
  /** Its name for screen readers. */
  label: string;
  title: string;
  /** What the finder knows the card by, where that is a figure of it. */
  find?: string;
  /** Stands at the right end of its head. */
  end?: ReactNode;
  children: ReactNode;
};

/** A card of figures: one large result, and the facts on its floor. */
export function OverviewCard({ label, title, find, end, children }: OverviewCardProps) {
  return (
    <section aria-label={label} data-find={find && dashKey(find)} className={classNames('card pane', styles.card)}>
      <header>
        <h2>{title}</h2>
        {end}
      </header>
      {children}
    </section>
  );
}

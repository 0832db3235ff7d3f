import type { ReactNode } from 'react';
import { classNames } from '../../kit/styles/classNames';
import styles from './TradeRows.module.css';

type TradeRowsProps = {
  title: string;
  /** Stands between the title and the rows. */
  chart?: ReactNode;
  /** Puts each value under its label. */
  stacked?: boolean;
  children: ReactNode;
};

/** A titled section of label and value pairs. */
export function TradeRows({ title, chart, stacked = false, children }: TradeRowsProps) {
  return (
    <section>
      <h3>{title}</h3>
      {chart}
      <dl className={classNames('facts', styles.rows, stacked && styles.stacked)}>{children}</dl>
    </section>
  );
}

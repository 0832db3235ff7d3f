import type { ReactNode } from 'react';
import { classNames } from '../../kit/styles/classNames';
import styles from './PathBar.module.css';
import type { Zone } from './pricePath';

type PathBarProps = {
  label: string;
  risk: Zone | null;
  reward: Zone | null;
  /** What the trade took of it. */
  move?: Zone;
  entry?: { at: number; title?: string };
  exit?: { at: number; title: string };
  isGain?: boolean;
  /** Texts under the bar. */
  children: ReactNode;
};

/** A line from what could be lost to what could be won, with the trade's place on it. */
export function PathBar({ label, risk, reward, move, entry, exit, isGain = true, children }: PathBarProps) {
  const stretch = (className: string | undefined, { from, to }: Zone) => (
    <i className={className} style={{ left: `${from}%`, width: `${to - from}%` }} />
  );
  return (
    <figure aria-label={label} className={classNames(styles.path, !isGain && styles.loss)}>
      <div className={styles.track}>
        {risk && stretch(styles.risk, risk)}
        {reward && stretch(styles.reward, reward)}
        {move && stretch(styles.move, move)}
        {entry && <i className={styles.dot} style={{ left: `${entry.at}%` }} title={entry.title} />}
        {exit && (
          <i className={classNames(styles.dot, styles.out)} style={{ left: `${exit.at}%` }} title={exit.title} />
        )}
      </div>
      <figcaption>{children}</figcaption>
    </figure>
  );
}

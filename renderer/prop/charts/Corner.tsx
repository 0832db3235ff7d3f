/*
 * Sets one bold figure after an optional label; the tone's class goes on the figure alone, so the
 * label stays muted.
 */
import type { PnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import styles from './Corner.module.css';

type CornerProps = { label?: string; value: string; tone?: PnlClass };

/** A chart's one figure, beside its title. */
export function Corner({ label, value, tone }: CornerProps) {
  return (
    <span className={classNames('muted small', styles.corner)}>
      {label} <b className={classNames('number', tone)}>{value}</b>
    </span>
  );
}

import type { ComponentProps } from 'react';
import { formatNumber } from '../../../shared/values/format';
import { classNames } from '../styles/classNames';
import styles from './Chip.module.css';

type ChipProps = ComponentProps<'button'> & { pressed: boolean; count?: number };

/** One of several quick choices in a row, with how many it would show. */
export function Chip({ pressed, count, className, children, ...rest }: ChipProps) {
  return (
    <button type="button" {...rest} aria-pressed={pressed} className={classNames(styles.chip, className)}>
      {children}
      {count !== undefined && <span className="number">{formatNumber(count)}</span>}
    </button>
  );
}

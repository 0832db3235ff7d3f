import type { ReactNode } from 'react';
import { classNames } from '../../kit/styles/classNames';
import { SIERRA_SHORT } from './riskTexts';
import styles from './TradeRows.module.css';

type MetricProps = {
  label: string;
  hint?: string;
  badge?: string;
  /** Takes as many lines as it needs. */
  wide?: boolean;
  /** For the value. */
  className?: string;
  /** Null is a missing figure. */
  children: ReactNode;
};

/** One row of a section: a label and its value. */
export function Metric({ label, hint, badge, wide = false, className, children }: MetricProps) {
  return (
    <div title={hint} className={classNames(wide && styles.wide)}>
      <dt>
        {label}
        {badge && (
          <span className="badge" title={badge === SIERRA_SHORT ? 'From Sierra Chart' : undefined}>
            {badge}
          </span>
        )}
      </dt>
      <dd className={children === null ? 'none' : className}>{children ?? '—'}</dd>
    </div>
  );
}

import type { CSSProperties, ReactNode } from 'react';
import { classNames } from '../styles/classNames';

export type ProgressBarProps = {
  /** 0 to 100; what lies beyond is drawn as the end. */
  percent: number;
  /** Its name for screen readers; without one they pass it over, for a percentage that stands beside it as text. */
  label?: string;
  tone?: 'gain' | 'warn' | 'fall';
  /** Marks on the bar: an `<i>` with its `left`. */
  children?: ReactNode;
};

export function ProgressBar({ percent, label, tone, children }: ProgressBarProps) {
  const share = Math.min(100, Math.max(0, percent));
  const style: CSSProperties & { '--share': string } = { '--share': `${share}%` };
  const said = label
    ? {
        role: 'progressbar',
        'aria-label': label,
        'aria-valuenow': Math.round(share),
        'aria-valuemin': 0,
        'aria-valuemax': 100,
      }
    : { 'aria-hidden': true };
  return (
    <div {...said} className={classNames('meter', tone)} style={style}>
      {children}
    </div>
  );
}
